#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class BasicSprite;
class TextWidget;
}  // namespace engine

namespace game {

/// Shows the level and experience of the hero whose position or id stands at its path.
class InventoryAttributesCalc : public DataLookup {
    DESCRIBE(InventoryAttributesCalc, DataLookup)
public:
    /// For the screen to fill.
    Ref<TextWidget> m_Fight;
    Ref<TextWidget> m_Level;
    Ref<BasicSprite> m_Exp;
    Ref<TextWidget> m_Exp_Label;
    /// "hero" for the lead hero, else "buddy".
    std::string buddytype = "hero";

    void ChangeBuddyType();
    bool IsHero() const { return buddytype == "hero"; }
    void ShowLevelAndXp(bool ishero);

    /// Shows a level, and the experience within it as "350/500" and on a bar. The lead hero has the player's own; any
    /// other is named by a hero id or a position. The widgets may be null; the bar is a sprite or a ProgressBar.
    static void CommonLevelAndXpShowUtils(const std::string& heroid, bool ishero, TextWidget* levelLabel,
                                          TextWidget* expLabel, Component* expBar);
    /// How far the player is through the current level, from 0 to 1, and the same as "350/500".
    static float GetHeroExpPercent(std::string& percentStr);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows the fight rating and the player's level and experience whenever it is shown.
class FightCalcAndShow : public Component {
    DESCRIBE(FightCalcAndShow, Component)
public:
    Ref<TextWidget> m_FightRating;
    Ref<TextWidget> m_LevelLabel;
    Ref<TextWidget> m_ExpLabel;
    Ref<BasicSprite> m_ExpBar;

    void OnEnabled() override;
};

}  // namespace game
