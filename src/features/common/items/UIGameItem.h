#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// Shows an item's icon, quality frame, amount and name. All widgets are optional.
class UIGameItem : public Component {
    DESCRIBE(UIGameItem, Component)
public:
    // The types of items, and the meaning of their ids.
    /// A hero info id or hero stat id; "1" is the player's own hero.
    static constexpr char TYPE_HERO[] = "hero";
    static constexpr char TYPE_HEROSHARD[] = "heroshard";
    /// An economy id, for items in the bag.
    static constexpr char TYPE_GAMINVENTORY[] = "gaminventory";
    /// A currency, such as "gold".
    static constexpr char TYPE_RES[] = "res";
    /// The next two need no id.
    static constexpr char TYPE_DONATE[] = "donate";
    static constexpr char TYPE_VIPPOINT[] = "vippoint";
    /// The model id of a fashion or a wing.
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

    /// Shows an item's icon, name and frame. The amount doesn't change.
    void UpdateUI(const std::string& id, const std::string& type);

    bool IsGray() const { return m_IsGray; }
    /// A grey item always has the lowest frame. The icon only changes with the next SetIcon.
    void SetGray(bool value);
    /// Shows the frame for a quality from "1" to "6".
    void SetQuantityLevel(std::string_view level);
    void SetName(const std::string& name);
    void SetIcon(const std::string& spriteName);
    /// Shows the amount as "x1500".
    void SetNum(int32_t num);
    /// Shows the amount as "1.5K".
    void SetNoXNum(double num);
    void SetActive(bool value);
};

}  // namespace game
