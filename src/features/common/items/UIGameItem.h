#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// The look of an item: icon, quality frame, amount and name. Each of the parts may be missing.
class UIGameItem : public Component {
    DESCRIBE(UIGameItem, Component)
public:
    // The kinds of items, and what the id of each names.
    /// A hero's info id or stat id; "1" is the player's own hero.
    static constexpr char TYPE_HERO[] = "hero";
    static constexpr char TYPE_HEROSHARD[] = "heroshard";
    /// An economy item: something for the bag.
    static constexpr char TYPE_GAMINVENTORY[] = "gaminventory";
    /// A currency, such as "gold".
    static constexpr char TYPE_RES[] = "res";
    /// These two need no id.
    static constexpr char TYPE_DONATE[] = "donate";
    static constexpr char TYPE_VIPPOINT[] = "vippoint";
    /// A fashion's or wing's model id.
    static constexpr char TYPE_FASHIONSHARD[] = "fss";
    static constexpr char TYPE_WING[] = "wing";
    /// An animal's id.
    static constexpr char TYPE_ANIMALSHARD[] = "ans";
    static constexpr char TYPE_ANIMAL[] = "an";

    static constexpr char MULTIPLE_FORMAT[] = "[00F93C]x{0}[-]";

    Ref<DynamicUISprite> m_IconSprite;
    Ref<Sprite> m_QuantityLevel;
    Ref<Label> m_NumLabel;
    Ref<Label> m_NameLabel;
    Ref<Label> m_NameLabelShade;
    bool m_IsGray = false;

    /// Shows an item's icon, name and frame; the amount stays as it is.
    void UpdateUI(const std::string& id, const std::string& type);

    bool IsGray() const { return m_IsGray; }
    /// A grey item keeps the lowest frame. The icon follows when it is set the next time.
    void SetGray(bool value);
    /// The frame of a quality, "1" to "6".
    void SetQuantityLevel(std::string_view level);
    void SetName(const std::string& name);
    void SetIcon(const std::string& spriteName);
    /// "x1500"
    void SetNum(int32_t num);
    /// "1.5K"
    void SetNoXNum(float num);
    void SetActive(bool value);
};

}  // namespace game
