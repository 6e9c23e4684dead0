/*
 * Helpers for label texts, button tints, colour and number parsing, and copies of objects. They
 * keep no state; unreadable input gives a default value instead of an error.
 */
#include "ui/common/util/ZVUIUtil.h"

#include "engine/base/text/Numbers.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"

#include <algorithm>

namespace game::ZVUIUtil {

static void Write(const std::vector<Label*>& labels, const std::string& text, bool isAlignment) {
    for (Label* label : labels) {
        label->SetText(text);
        // The first label sets the alignment, so callers put the main label at the front.
        if (isAlignment) label->SetAlignment(labels.front()->GetAlignment());
    }
}

void SetText(Label* label, const std::string& str, bool isAlignment) {
    if (label) Write(label->GetSceneObject().GetAllBelow<Label>(Search::All), str, isAlignment);
}

void SetSelfAndChildText(Label* label, const std::string& str, bool isAlignment) {
    if (!label) return;
    std::vector<Label*> labels{label};
    for (const SceneObject* child : label->GetSceneObject().GetChildren()) {
        // Stops once a child's label has been added; only direct children are looked at.
        if (labels.size() > 1) break;
        if (auto* below = child->Get<Label>()) labels.push_back(below);
    }
    Write(labels, str, isAlignment);
}

void AddBlackOutLineToLabel(Label& label, const std::string& text) {
    SceneObject& object = label.GetSceneObject();
    // Cloned only when there is no child, so later calls reuse the same shadow. An existing first
    // child is taken as the shadow, whatever it was.
    if (object.GetChildren().empty()) Clone(object, &object);
    SceneObject& below = *object.GetChildren()[0];
    Label& shadow = below.GetOrAdd<Label>();
    // The shadow is below the label and inherits its scale, so a scale of its own would be applied
    // on top.
    below.SetLocalScale(Vec3(1));
    below.SetLocalPosition({0, static_cast<float>(label.GetFontSize()) * -0.1f, 0});
    shadow.SetDepth(label.GetDepth() - 1);
    shadow.SetColour(Colour::black);
    label.SetText(text);
    shadow.SetText(text);
}

void SetGreyButtonEnable(Button& btn, bool isEnable) {
    btn.SetClickable(isEnable);
    if (btn.target) btn.target->SetColour(isEnable ? NormalColor : DisenableColor);
}

Colour GetColorByHexadecimal(std::string_view str) {
    // Padding and then taking the last eight digits turns "FF" into "000000FF", opaque black. Of a
    // longer text, the front is dropped.
    const std::string digits = "00000000" + std::string(str);
    return Colour::FromHex(std::string_view(digits).substr(digits.size() - 8)).value_or(NormalColor);
}

Colour HexToColor(std::string_view hex) {
    return Colour::FromHex(hex.substr(0, 6)).value_or(NormalColor);
}

std::array<float, 8> ToFloat(std::span<const std::string> texts) {
    std::array<float, 8> numbers{};
    // Texts after the eighth are ignored.
    for (size_t i = 0; i < std::min(texts.size(), numbers.size()); ++i) numbers[i] = ParseFloat(texts[i]).value_or(0);
    return numbers;
}

std::vector<int32_t> ToInt(std::span<const std::string> texts) {
    std::vector<int32_t> numbers;
    // An unreadable text becomes 0 instead of being skipped, so each number keeps the index of its
    // text.
    for (const std::string& text : texts) numbers.push_back(ParseInt32(text).value_or(0));
    return numbers;
}

SceneObject& CloneBeside(const SceneObject& original, const Vec3& way) {
    SceneObject& copy = Clone(original, original.GetParent());
    copy.SetLocalPosition(original.GetLocalPosition() + way);
    return copy;
}

}  // namespace game::ZVUIUtil
