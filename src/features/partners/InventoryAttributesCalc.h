#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class BasicSprite;
class TextWidget;
}  // namespace engine

namespace game {

/// Shows the level and experience of a hero. The value at its data path is the hero's id or position. No screen has it
/// yet; screens use its static functions.
class InventoryAttributesCalc : public DataLookup {
    DESCRIBE(InventoryAttributesCalc, DataLookup)
public:
    /// Set by the screen.
    Ref<TextWidget> m_Fight;
    Ref<TextWidget> m_Level;
    Ref<BasicSprite> m_Exp;
    Ref<TextWidget> m_Exp_Label;
    /// "hero" for the lead hero, otherwise "buddy".
    std::string buddytype = "hero";

    void ChangeBuddyType();
    bool IsHero() const { return buddytype == "hero"; }
    void ShowLevelAndXp(bool ishero);

    /// Shows a hero's level, and the experience within this level as "350/500" and as a bar. The lead hero uses the
    /// player's values; others are given by id or position. The widgets may be null; the bar is a sprite or a
    /// ProgressBar.
    static void CommonLevelAndXpShowUtils(const std::string& heroid, bool ishero, TextWidget* levelLabel,
                                          TextWidget* expLabel, Component* expBar);
    /// The player's progress within the current level, from 0 to 1. Also sets percentStr to a text like "350/500".
    static float GetHeroExpPercent(std::string& percentStr);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows the fight rating, and the player's level and experience. Updated whenever the object is enabled. No screen has
/// it yet.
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
