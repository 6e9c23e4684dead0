#pragma once

#include "core/Names.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/SetShown.h"

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

/// Small helpers that nearly all screens share. Labels may be null.
namespace ZVUIUtil {

/// The tint of widgets, and the one that draws them grey.
inline constexpr Colour NormalColor = Colour::white;
inline constexpr Colour DisenableColor = Colour::magenta;

/// Writes the text on the label and all below it, if wanted with its alignment.
void SetText(Label* label, const std::string& str, bool isAlignment = false);
/// The same for the label and its first child that has one.
void SetSelfAndChildText(Label* label, const std::string& str, bool isAlignment = false);
/// Gives the label a black shadow of its own, which shows the same text.
void AddBlackOutLineToLabel(Label& label, const std::string& text);
/// A button that can't be pressed is grey.
void SetGreyButtonEnable(Button& btn, bool isEnable);

/// From RRGGBBAA; missing digits at the front count as 0.
Colour GetColorByHexadecimal(std::string_view str);
/// From RRGGBB, whatever follows.
Colour HexToColor(std::string_view hex);

/// The eight numbers of a dialogue's camera; missing ones are 0.
std::array<float, 8> ToFloat(std::span<const std::string> texts);
std::vector<int32_t> ToInt(std::span<const std::string> texts);
constexpr bool ToBool(float f) {
    return f != 0;
}

/// A copy of the object beside it, moved by so much.
SceneObject& CloneBeside(const SceneObject& original, const Vec3& way);

/// Shows as many items as wanted: copies of the template in a row or column, each so far behind the last one.
template <class T>
void SetNumTemplate(const T& prefab, std::vector<Ref<T>>& list, int num, float behind, bool isVertical = false) {
    for (int i = static_cast<int>(list.size()); i < num; ++i) {
        const float way = static_cast<float>(i) * behind;
        const Vec3 place = isVertical ? Vec3(0, -way, 0) : Vec3(way, 0, 0);
        list.push_back(CloneBeside(prefab.GetSceneObject(), place).template Get<T>());
    }
    ShowFirst(list, num);
}

}  // namespace ZVUIUtil

/// Base of a class that there is one object of, made at its first use: `class Chat : public InstanceBase<Chat>`.
template <class T>
class InstanceBase {
public:
    static T& instance() {
        static Global<T> theOne;
        return *theOne;
    }
};

}  // namespace game
