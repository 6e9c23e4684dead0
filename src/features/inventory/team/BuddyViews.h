#pragma once

#include "engine/base/maths/Colour.h"
#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Sprite;
class Widget;
}  // namespace engine

namespace game {

struct HeroInfoTemplate;

/// The tile of a team position. Elements are 1 to 5, see eRaceAttribute.
class UIBuddyBG : public Component {
    DESCRIBE(UIBuddyBG, Component)
public:
    Ref<Sprite> m_Normal;
    Ref<Sprite> m_Pressed;

    void SetAttributeType(int32_t element);
    void SetBGColor(const Colour& colour);
    static std::string GetNorStr(int32_t element);
    static std::string GetPressedStr(int32_t element);
};

/// The background behind a hero, in the colour of the hero's element.
class UIInventoryViewBuddyBG : public Component {
    DESCRIBE(UIInventoryViewBuddyBG, Component)
public:
    std::vector<Colour> m_Colors;
    Ref<Widget> m_BG;

    /// Uses red for an element without a colour.
    void SetType(int32_t element);
};

/// Shows the element of a hero. The value at its path is the hero's stat id.
class BuddyAttributeImageDataLookup : public DataLookup {
    DESCRIBE(BuddyAttributeImageDataLookup, DataLookup)
public:
    virtual void SetChange(const HeroInfoTemplate& hero);
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
