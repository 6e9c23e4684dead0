/*
 * Turns a hero's total experience into a level, a text and a bar. GetProgress does the calculation
 * for both components and for GetHeroExpPercent, so they agree on the numbers; the rest chooses
 * the hero and fills in widgets. The lead hero's values come from the player, those of partners
 * from their stats.
 */
#include "features/partners/InventoryAttributesCalc.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/BasicSprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/partners/AttributesManager.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"

namespace game {

DESCRIBE_MEMBERS(InventoryAttributesCalc, m_Fight, m_Level, m_Exp, m_Exp_Label, buddytype)
DESCRIBE_MEMBERS(FightCalcAndShow, m_FightRating, m_LevelLabel, m_ExpLabel, m_ExpBar)

namespace {

constexpr char kLeadPosition[] = "buddyinventory.pos0";

struct LevelProgress {
    int32_t level = 0;
    int64_t gained = 0;
    int32_t span = 0;

    // A span of 0, as when the level has no row in the table, gives an empty bar instead of a
    // division by zero.
    float Share() const { return span > 0 ? Clamp01(float(gained) / float(span)) : 0; }
    std::string Text() const { return Format("{0}/{1}", gained, span); }
};

// A position stores the path of its hero, and the braces make the lookup follow it. Anything else
// is taken as an id, so "12" reads "heroStats.12.stat.level". For the lead hero, heroid has no
// effect.
LevelProgress GetProgress(const std::string& heroid, bool ishero) {
    const bool isPosition = heroid.starts_with(SmallPartnerPacketRule::BUDDY_INVENTORY);
    const std::string hero = isPosition ? "{" + heroid + ".buddy.buddyid}" : "heroStats." + heroid;
    const int32_t level =
        ishero ? BalanceResourceUtil::GetUserLevel() : DataLookup::GetLookupData<int32_t>(hero + ".stat.level");
    const int64_t total =
        DataLookup::GetLookupData<int32_t>(ishero ? SmallPartnerPacketRule::LEAD_EXP : hero + ".stat.xp");

    LevelProgress progress{.level = level};
    // The stored experience is a total over all levels, so the part needed to reach this level is
    // subtracted. With a total of 1350, 1000 for the level and a span of 500, the text is
    // "350/500" and the bar shows 0.7. The lower limit of 0 covers a total that is behind the
    // level.
    progress.gained = std::max<int64_t>(total - AttributesManager::CalcBuddyLevelXp(ishero ? 1 : 2, level), 0);
    if (const auto row = CharacterTemplateManager::Instance().GetHeroLevelInfo(level)) {
        progress.span = ishero ? row->exp : row->buddy_exp;
    }
    return progress;
}

}  // namespace

void InventoryAttributesCalc::OnLookupUpdate(const std::string& dataID, const Value& value) {
    if (dataID.empty() || !value) return;
    // This must come first, since IsHero reads the type that it sets.
    ChangeBuddyType();
    ShowLevelAndXp(IsHero());
}

void InventoryAttributesCalc::ChangeBuddyType() {
    const auto position = GetDefaultLookupData<std::string>();
    buddytype = position.empty() || position == kLeadPosition ? "hero" : "buddy";
}

void InventoryAttributesCalc::ShowLevelAndXp(bool ishero) {
    CommonLevelAndXpShowUtils(GetDefaultLookupData<std::string>(), ishero, m_Level.Get(), m_Exp_Label.Get(),
                              m_Exp.Get());
}

void InventoryAttributesCalc::CommonLevelAndXpShowUtils(const std::string& heroid, bool ishero, TextWidget* levelLabel,
                                                        TextWidget* expLabel, Component* expBar) {
    const LevelProgress progress = GetProgress(heroid, ishero);
    if (levelLabel) levelLabel->SetText(progress.level);
    if (expLabel) expLabel->SetText(progress.Text());
    // The cast of a null bar gives null in both tests, so a missing bar is passed over silently
    // and the warning is kept for a component of another kind.
    if (auto* sprite = dynamic_cast<BasicSprite*>(expBar)) sprite->SetFillAmount(progress.Share());
    else if (auto* bar = dynamic_cast<ProgressBar*>(expBar)) bar->SetValue(progress.Share());
    else if (expBar) QZ::Debug::LogWarning("Exp Component illegal");
}

float InventoryAttributesCalc::GetHeroExpPercent(std::string& percentStr) {
    const LevelProgress progress = GetProgress(kLeadPosition, true);
    percentStr = progress.Text();
    return progress.Share();
}

// AllFight returns the total from the last calculation and doesn't start a new one, so the rating
// is only as recent as that.
void FightCalcAndShow::OnEnabled() {
    const std::string title = QZ::Localizer::GetString("ID_FIGHT_RATING");
    if (m_FightRating) m_FightRating->SetText(Format("{0}:{1}", title, AttributesManager::AllFight()));
    InventoryAttributesCalc::CommonLevelAndXpShowUtils(kLeadPosition, true, m_LevelLabel.Get(), m_ExpLabel.Get(),
                                                       m_ExpBar.Get());
}

}  // namespace game
