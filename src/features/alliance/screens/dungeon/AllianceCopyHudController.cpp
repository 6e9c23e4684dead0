/*
 * Lists the alliance's dungeon scenes and answers clicks on them. For a player in an alliance,
 * opening the screen requests the dungeon's data and registers ShowDungeon as listener, which
 * passes the scenes to the scroll list, whose cells draw them in Fill. A cell keeps its scene in
 * mData until Clean and decides from the scene's current state what a click does. Unlocking takes
 * place in a separate dialog, which gets a callback to redraw the cell.
 */
#include "features/alliance/screens/dungeon/AllianceCopyHudController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceCopySceneItemController, NameLabel, StateLabel, HeaderIcon, UnlockBtn, EyeObj, ParticleUICmp,
                 OnSceneClick, OnUnlockBtnClick)
DESCRIBE_MEMBERS(AllianceSceneDynamicScroll)
DESCRIBE_MEMBERS(AllianceSceneCoupleItemController, Left, Right)
DESCRIBE_MEMBERS(AllianceCopyHudController, ResidueTimeLabel, TodayResidueChallengeCountLabel, SceneDynamicScroll,
                 OnInventoryClick, OnRulesClick)

namespace {

constexpr int32_t kLeadersMustUnlock = 901090;
constexpr int32_t kAlreadyPassed = 902214;
constexpr int32_t kNeedsAllianceLevel = 902215;
constexpr int32_t kNoChallengeLeft = 902224;

bool MeetsLevel(const AllianceCopyInfo& scene) {
    return Alliance().Detail->Level >= scene.UnlockLevelLimit();
}

void ShowNeededLevel(const AllianceCopyInfo& scene) {
    ShowMessage(kNeedsAllianceLevel, {{"0", scene.UnlockLevelLimit()}});
}

}  // namespace

void AllianceCopySceneItemController::Fill(const CopyInfoPtr& scene) {
    mData = scene;
    const bool isLocked = scene->State == eAllianceCopyState::Lock;
    const bool isOpen = scene->State == eAllianceCopyState::Unlock;
    NameLabel->SetText(scene->SceneName());
    NameLabel->SetColour(isLocked ? GameColorValue::Gray_Color : GameColorValue::Write_Color);
    HeaderIcon->SetSpriteName(GetHeadSprite(scene->BossIcon()));
    HeaderIcon->SetColour(isLocked ? kGreyTint : Colour::white);
    if (isLocked) StateLabel->SetText(Localizer::Format("ID_ALLIANCE_COPY_NEED_LEVEL", scene->UnlockLevelLimit()));
    else StateLabel->SetText(Localizer::GetString(isOpen ? "ID_PASSING" : "ID_HAVE_PASS_SCENE"));
    SetShown(UnlockBtn, isLocked);
    // Every locked scene shows the button, but it only reacts for an administrator whose alliance
    // has the level: at level 5, a scene that needs level 8 has an inactive button for everyone.
    UnlockBtn->SetClickable(MeetsLevel(*scene) && AllianceUtil::GetIsAdmin());
    EyeObj->SetActive(!isLocked);
    ParticleUICmp->SetActive(isOpen);
}

void AllianceCopySceneItemController::OnSceneClick() {
    if (!mData) return;
    switch (mData->State) {
        case eAllianceCopyState::Lock:
            // If the level is reached, what remains is the unlocking itself, so the message is
            // about the leaders instead.
            return MeetsLevel(*mData) ? ShowMessage(kLeadersMustUnlock) : ShowNeededLevel(*mData);
        case eAllianceCopyState::Pass: return ShowMessage(kAlreadyPassed);
        case eAllianceCopyState::Unlock:
            // Also covers a negative number, which ShowDungeon displays as 0.
            if (AllianceUtil::GetResidueChallengeNum() < 1) return ShowMessage(kNoChallengeLeft);
            return OpenView("AllianceCopyDetailUI", mData);
    }
}

void AllianceCopySceneItemController::OnUnlockBtnClick() {
    if (!mData) return;
    if (!AllianceUtil::GetIsAdmin()) return ShowMessage(kLeadersMustUnlock);
    if (!MeetsLevel(*mData)) return ShowNeededLevel(*mData);
    // Reads mData when the dialog calls back, not now. Show gets its own copy of the pointer,
    // since a reference to mData would become null as soon as Clean resets it.
    const Action<> refill{this, [this] { Show(CopyInfoPtr(mData)); }};
    OpenView("AllianceCopyUnlockUI", Table{{"data", mData}, {"callback", Value::Of(refill)}});
}

void AllianceSceneCoupleItemController::Fill(const AllianceCopyCoupleInfo& pair) {
    Left->Show(pair.Left);
    Right->Show(pair.Right);
}

std::string AllianceCopyHudController::ResidueResetTime() {
    // The parts add up: 93784 seconds give 1 day, 2 hours and 3 minutes, and the remaining 4
    // seconds are dropped.
    const TimeSpan span = TimeSpan::FromSeconds(Time::After(Dungeon().CopyInfo->NextResetTime));
    return Localizer::Format("ID_ALLIANCE_COPY_RESET_FORMAT", span.Days(), span.Hours(), span.Minutes());
}

Task AllianceCopyHudController::OnAddToStack() {
    if (AllianceUtil::IsJoinedAlliance()) {
        const auto retry = [](bool success) {
            // The player may have left the alliance before the reply, so membership is checked
            // again. The second request has no callback, so there is just one retry.
            if (!success && AllianceUtil::IsJoinedAlliance()) Dungeon().GetCopyInfo();
        };
        Dungeon().GetCopyInfo({this, retry});
        whileOpen.Add(AllianceDungeon::copyInfoDataId, this, &AllianceCopyHudController::ShowDungeon);
    }
    co_await Super::OnAddToStack();
}

void AllianceCopyHudController::OnRulesClick() {
    OpenView("RuleUIView", Localizer::GetString("ID_ALLIANCE_COPY_RULES"));
}

void AllianceCopyHudController::ShowDungeon() {
    TodayResidueChallengeCountLabel->SetText(std::max(AllianceUtil::GetResidueChallengeNum(), 0));
    if (std::exchange(mFirst, false)) return;
    const auto& scenes = Dungeon().CopyInfo->Infos;
    SceneDynamicScroll->SetDataItems(scenes);
    // Only the first list shown is scrolled. Later updates leave the player's position alone.
    if (std::exchange(mHasMoved, true)) return;

    constexpr int kScenesInView = 4;
    const auto open = std::ranges::find(scenes, eAllianceCopyState::Unlock, &AllianceCopyInfo::State);
    const int index = open == scenes.end() ? 0 : static_cast<int>(open - scenes.begin());
    // Stops early enough to fill the view: of 10 scenes with the ninth open, index 8 is reduced to
    // 6. With 3 scenes the limit is -1 and becomes 0; the cast to int keeps the subtraction from
    // wrapping around.
    SceneDynamicScroll->MoveTo(std::max(0, std::min(index, static_cast<int>(scenes.size()) - kScenesInView)));
}

}  // namespace game
