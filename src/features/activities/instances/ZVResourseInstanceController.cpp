/*
 * Lets the player choose a difficulty of the gold or the experience instance and start its battle.
 * SetMenuData selects the kind, OnAddToStack loads that kind's tables, and UpdateUI selects a
 * level and draws the page. Most widgets depend on m_ChooseLevel, which may be null, and on
 * m_Head, the table position of the first visible item. A click on an item changes the selection
 * and redraws the items, the progress and the partners. The progress is drawn again when the
 * manager answers the request for it.
 */
#include "features/activities/instances/ZVResourseInstanceController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/standins/Palette.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/activities/ActivityRules.h"
#include "features/activities/instances/ZVResourseInstanceManager.h"
#include "features/battle/BattleReadyHudController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "render/atlas/DynamicUISprite.h"
#include "service/login/Account.h"
#include "ui/common/messages/MessageTemplate.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/textures/ZVIconMaskHelper.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <array>
#include <string>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVResourseInstanceLevelItem, m_NameLabel, m_Icon, m_BG, m_Active, m_Selected, m_AwardMultiple,
                 m_Locked, m_UnlockLevel)
DESCRIBE_MEMBERS(ZVResourseInstanceController, m_LevelItems, m_ProgerssBar, m_ScoreLabel, m_ChallengeTimeLabel,
                 m_TitleLabel, m_RecommendTitleLabel, m_RecommendPartners, m_BG, m_ProgressBarSprite, OnItemClick,
                 OnLeftButtonClick, OnRightButtonClick, OnBattleBtnClick, OnInfoButtonClick)

namespace {

// OnAddToStack puts this name into the menu cache and OnCancelButtonClick takes it out, so both
// must use the same one.
constexpr char kViewName[] = "ZVResourseInstanceUI";

struct InstanceKind {
    /// The screen's parameter.
    const char* name;
    // Finds the activity itself, its levels and its progress.
    int32_t activityId;
    const char* picture;
    const char* icon;
    const char* adviceId;
    const char* rulesId;
};

// m_InstanceType holds an index into this array, so GetKind depends on the order and on the index
// staying below the size.
constexpr std::array<InstanceKind, 2> kKinds = {{
    {"Gold", 9001, "Copy_Chart_Jinbi", "Ty_Icon_Gold", "ID_INSTANCE_GOLD_ADVICE", "ID_INSTANCE_GOLD_RULES"},
    {"Exp", 9002, "Copy_Chart_Jingyan", "Ty_Transaction_Icon_Huobanjingyan", "ID_INSTANCE_EXP_ADVICE",
     "ID_INSTANCE_EXP_RULES"},
}};

/// Kept when the screen is closed, because it is reopened without a parameter after a battle.
Global<size_t> m_InstanceType(Lifetime::Account);

const InstanceKind& GetKind() {
    return kKinds[*m_InstanceType];
}

bool IsUnlocked(const SpecialActivityLevelTemplate& level) {
    return BalanceResourceUtil::GetUserLevel() >= level.level;
}

Colour GetDifficultyColour(int32_t difficulty) {
    constexpr std::array kColours = {0x135C40u, 0x3844A8u, 0x4C0080u, 0x9B591Du, 0x931507u, 0x81000Bu};
    // Difficulties start at 1 and the array at 0. Values outside the range take the nearest
    // colour: 0 uses the first and 9 the sixth.
    return Rgb(kColours[std::clamp<int32_t>(difficulty, 1, kColours.size()) - 1]);
}

}  // namespace

void ZVResourseInstanceLevelItem::UpdateItem(const SpecialActivityLevelTemplate& level, bool selected) {
    const bool isUnlocked = IsUnlocked(level);
    m_NameLabel->SetText(Localizer::GetString(Format("ID_INSTANCE_DIFFICULTY_{0}", level.difficulty)));
    m_Icon->SetSpriteName(level.icon);
    m_Icon->SetColour(isUnlocked ? Colour::white : Colour{1, 0, 1, 1});
    // A locked level gets the same grey whatever its difficulty.
    m_BG->SetColour(isUnlocked ? GetDifficultyColour(level.difficulty) : Rgb(0x3B3B3B));
    m_Active->SetActive(isUnlocked);
    m_Locked->SetActive(!isUnlocked);
    m_Selected->SetActive(selected);
    // The difficulty itself is the multiple, so difficulty 3 is announced with 3.
    m_AwardMultiple->SetText(Localizer::Format("ID_INSTANCE_MULTIPLE", level.difficulty));
    m_UnlockLevel->SetText(Localizer::Format("ID_INSTANCE_UNLOCK", level.level));
}

void ZVResourseInstanceController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // The kind chosen earlier stays in force, which is what restores the screen after a battle.
    if (!param) return;
    // The name only has to occur somewhere in the parameter, so a longer text containing "Gold"
    // matches too. If both names occur, the first entry wins.
    const auto kind = std::ranges::find_if(
        kKinds, [&](const InstanceKind& one) { return param.ToText().find(one.name) != std::string::npos; });
    // An unknown kind is logged, and the previous one is kept.
    if (kind == kKinds.end()) return Debug::LogError("没有传入正确的副本类型");
    *m_InstanceType = kind - kKinds.begin();
}

Task ZVResourseInstanceController::OnAddToStack() {
    const auto& events = EventTemplateManager::Instance();
    const auto activity = events.GetSpecialActivity(GetKind().activityId);
    // For an unknown activity the empty template stands in, so the methods below can use
    // m_ActivityTbl without a check.
    m_ActivityTbl = activity ? *activity : SpecialActivityTemplate();
    m_levelsTbl = events.GetSpecialActivityLevels(GetKind().activityId);
    // UpdateUI comes after the tables, which it reads, and before the request, because
    // SetProgressBar needs the level chosen here.
    UpdateUI();
    ZVResourseInstanceManager::Instance().GetResourseInstanceTime(
        GetKind().activityId, {this, &ZVResourseInstanceController::SetProgressBar});
    GlobalMenuManager::PushCache(kViewName);
    co_await Super::OnAddToStack();
}

Task ZVResourseInstanceController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void ZVResourseInstanceController::OnCancelButtonClick() {
    // Removing the name keeps the screen from being restored. OnRemoveFromStack leaves it in the
    // cache, as the screen is also removed for a battle.
    GlobalMenuManager::RemoveCache(kViewName);
    Super::OnCancelButtonClick();
}

int32_t ZVResourseInstanceController::GetLeftTimes() const {
    return m_ActivityTbl.times - ActivityRules::GetFightTimes(m_ActivityTbl.id);
}

void ZVResourseInstanceController::UpdateUI() {
    m_TitleLabel->SetText(m_ActivityTbl.display_name);
    m_ChallengeTimeLabel->SetText(GetLeftTimes());
    m_BG->SetTextureName(GetKind().picture);
    m_ProgressBarSprite->SetSpriteName(GetKind().icon);
    m_RecommendTitleLabel->SetText(Localizer::GetString(GetKind().adviceId));

    // The count serves as a position, which relies on the levels being sorted by required level:
    // with 5 unlocked, the hardest one is at index 4.
    const int unlocked = int(std::ranges::count_if(m_levelsTbl, [](const auto& level) { return IsUnlocked(*level); }));
    m_ChooseLevel = unlocked > 0 ? m_levelsTbl[unlocked - 1] : nullptr;
    // Puts the hardest unlocked level into the last visible item. With 5 unlocked and 3 items the
    // head is 2, which shows positions 2 to 4.
    ShowThreeItems(unlocked - int(m_LevelItems.size()));
    SetRecommendPartners();
}

void ZVResourseInstanceController::ShowThreeItems(int head) {
    // The head stops where the last item shows the last level: with 8 levels and 3 items it is at
    // most 5. The lower limit is applied last, because with fewer levels than items the upper one
    // is negative.
    m_Head = std::max(std::min(head, int(m_levelsTbl.size()) - int(m_LevelItems.size())), 0);
    for (size_t i = 0; i < m_LevelItems.size(); ++i) {
        const size_t position = m_Head + i;
        // With fewer levels than items, the rest are hidden.
        SetShown(m_LevelItems[i], position < m_levelsTbl.size());
        if (position < m_levelsTbl.size())
            m_LevelItems[i]->UpdateItem(*m_levelsTbl[position], m_levelsTbl[position] == m_ChooseLevel);
    }
}

void ZVResourseInstanceController::OnItemClick(int item) {
    // The argument counts visible items, so the head has to be added: item 1 with a head of 2 is
    // level 3.
    const auto& level = m_levelsTbl.at(m_Head + item);
    if (!IsUnlocked(*level)) return;
    m_ChooseLevel = level;
    // The head is already within its limits, so the items stay in place and only the selection
    // mark moves.
    ShowThreeItems(m_Head);
    SetProgressBar();
    SetRecommendPartners();
}

void ZVResourseInstanceController::SetProgressBar() {
    constexpr int32_t kFullProgress = 3;
    // Keeps the label and the bar within their range if the manager holds a value outside 0 to 3.
    const int32_t progress = std::clamp(ZVResourseInstanceManager::Instance().ZVResourseInstanceTime, 0, kFullProgress);
    const int64_t gold = m_ChooseLevel ? m_ChooseLevel->gold : 0;
    // With 500 gold and a progress of 2, the label reads "1000/1500" and the bar is two thirds
    // full. Without a chosen level it reads "0/0".
    m_ScoreLabel->SetText(Format("{0}/{1}", gold * progress, gold * kFullProgress));
    m_ProgerssBar->SetValue(gold > 0 ? float(progress) / kFullProgress : 0);
}

void ZVResourseInstanceController::SetRecommendPartners() {
    const std::vector<int32_t> ids = m_ChooseLevel ? m_ChooseLevel->recommend_partners_id : std::vector<int32_t>();
    for (size_t i = 0; i < m_RecommendPartners.size(); ++i) {
        // A slot without an id and a hero missing from the tables are treated alike. Ids beyond
        // the last slot are dropped.
        const auto hero = i < ids.size() ? CharacterTemplateManager::Instance().GetHeroInfo(ids[i]) : nullptr;
        // The parent is switched, so that the whole slot disappears and not just the icon.
        m_RecommendPartners[i]->GetSceneObject().GetParent()->SetActive(hero != nullptr);
        if (hero) m_RecommendPartners[i]->SetSpriteName(hero->icon);
    }
}

void ZVResourseInstanceController::OnBattleBtnClick() {
    // The fights are checked first, so a player who lacks both fights and level sees only the
    // first notice.
    if (GetLeftTimes() < 1) return ShowNotice("ID_INSTANCE_NO_FIGHTS");
    if (!m_ChooseLevel) return ShowNotice("ID_INSTANCE_LEVEL_TOO_LOW");
    // The callback captures copies of the id and the type instead of this screen, so it still
    // works if the screen is gone by the time the battle starts.
    BattleReadyHudController::Open(m_ActivityTbl.battle_type,
                                   [id = m_ChooseLevel->id, type = m_ActivityTbl.battle_type] {
                                       ZVResourseInstanceManager::Instance().StartBattle(id, type);
                                   });
}

void ZVResourseInstanceController::OnInfoButtonClick() {
    // The rules dialog receives the translated text itself, not its id.
    GlobalMenuManager::Instance()->Open("RuleUIView", Localizer::GetString(GetKind().rulesId));
}

}  // namespace game
