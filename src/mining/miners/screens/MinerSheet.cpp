/*
 * Turns a miner's data into the texts, bars and icons of the detail sheet, and works out the level
 * limit, title name and level share that other panels use as well. These three rest on the title's
 * row in MinersTitleupManager and have fallbacks for a title without one. Show hands each gear
 * slot to the EquipShow with the same index, together with the text to display while that slot is
 * locked.
 */
#include "mining/miners/screens/MinerSheet.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"
#include "features/common/PhotoDataApi.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/MineUtil.h"
#include "mining/screens/MineScreen.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(EquipShow, equipIcon, Bg, label, labeldown, bar, selectedMark)
DESCRIBE_MEMBERS(MinerSheet, stage, Toptitle, LevelLabel, LevelForeGround, GradeBar, SuanliLabel, OnedayRecordLabel,
                 MinerValueLabel, EquipFeeLabel, equipShow, OnGearClick)

void EquipShow::Show(const BaseEquip& gear, const char* lockTextId) {
    const auto row = MinersTitleupManager::Instance().GetEquipmentInfo(gear.id);
    equipIcon->SetSpriteName(row ? row->equipmentIcon : "");
    equipIcon->SetColour(gear.unLock ? Colour::white : Colour{0.5f, 0.5f, 0.5f, 1});
    Bg->SetSpriteName(PhotoDataApi::MinerDataBgDic(gear.quality));

    const int32_t power = MineUtil::Truncate(gear.power.Diamond);
    // Gear that adds no power still shows its number, but inside a colour tag that sets it apart.
    label->SetText(gear.AddsPower() ? Format("+{0}", power) : Format("[B0AEAE]+{0}[-]", power));
    SetShown(bar, gear.unLock);
    bar->SetValue(gear.charge);
    // Adding half a percent before truncating rounds to the nearest percent: a charge of 0.426
    // becomes 43.1 and shows 43%, while 0.424 becomes 42.9 and shows 42%.
    const int32_t percent = MineUtil::Truncate((gear.charge + 0.005f) * 100);
    labeldown->SetText(gear.unLock ? Format("{0}%", percent) : Localizer::GetString(lockTextId));
}

int32_t MinerSheet::GetLevelLimit(const JQMinerData& miner) {
    const auto title = MinersTitleupManager::Instance().GetTitleUp(miner.Title);
    return title ? title->levelLimit : 0;
}

std::string MinerSheet::GetTitleName(const JQMinerData& miner) {
    const auto title = MinersTitleupManager::Instance().GetTitleUp(miner.Title);
    return title ? title->titleName : "";
}

float MinerSheet::GetLevelShare(const JQMinerData& miner) {
    const int32_t limit = GetLevelLimit(miner);
    // Level 15 of 20 gives 0.75. A limit of 0 gives a full bar and avoids a division by zero.
    return limit > 0 ? float(miner.Level) / float(limit) : 1;
}

void MinerSheet::Show(const JQMinerData& miner) {
    stage->Show(miner);
    Toptitle->SetText(Format("【{0}】{1}", GetTitleName(miner), miner.MinerName));
    LevelLabel->SetText(Format("{0}/{1}", miner.Level, GetLevelLimit(miner)));
    LevelForeGround->SetValue(GetLevelShare(miner));
    // Also active for a title without a row, since its limit is 0.
    GradeBar->SetActive(miner.Level >= GetLevelLimit(miner));
    RestartTweens(*GradeBar);

    SuanliLabel->SetText(FormatFixed(miner.TotalSuanli(), 0));
    OnedayRecordLabel->SetText(Localizer::Format("ID_Miner_DataPreDay", FormatFixed(miner.CoinsPerDay(), 2)));
    MinerValueLabel->SetText(miner.BuyPrice);
    EquipFeeLabel->SetText(Localizer::Format("ID_Miner_DataPreDay", FormatFixed(miner.TotalFees(), 2)));

    constexpr std::array kLockTexts{"ID_Miner_LockYet", "ID_Miner_Unlock1", "ID_Miner_Unlock2"};
    const auto gear = miner.Equips.Slots();
    // The slots must not outnumber the three lock texts, which are indexed unchecked; too few
    // entries in equipShow make at() throw.
    for (size_t slot = 0; slot < gear.size(); ++slot) equipShow.at(slot)->Show(gear[slot], kLockTexts[slot]);
}

}  // namespace game
