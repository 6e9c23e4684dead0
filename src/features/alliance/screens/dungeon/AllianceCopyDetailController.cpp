/*
 * Shows one scene of the alliance dungeon with its texts, drops, boss model and the player's
 * current team, and starts the battle. The scene arrives through SetMenuData, which has to happen
 * before the screen is added to the stack, or the screen closes at once. ShowScene draws what
 * belongs to the scene, while OnFocus draws the team separately. OnEnterClick puts up the loading
 * screen and leaves the actual entry to EnterScene.
 */
#include "features/alliance/screens/dungeon/AllianceCopyDetailController.h"

#include "characters/views/UIBuddy3DModelCreater.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "gamedata/Messages.h"
#include "playerdata/widgets/DataLookup.h"
#include "shell/events/CorvaneTelemetry.h"
#include "shell/hooks/SceneHooks.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BossScaleMap, Name, Scale)
DESCRIBE_MEMBERS(AllianceCopyDetailController, mBossScaleAndHeigh, NameLabel, SceneNameLabel, DescLabel, FeatureLabel,
                 DropItems, TeamHeros, LobbyTexture, OnRankClick, OnFormationClick, OnEnterClick)

static constexpr int32_t kAlreadyPassed = 902214;
/// Larger than the default, because bosses are taller than heroes.
static constexpr float kBossCameraSize = 1.1f;

/// The number as a text in the player's language, which only exists for small numbers.
static std::string GetFloorName(int32_t floor) {
    // Floor 3 looks for the text ID_3 and falls back to the plain number 3 if there is none.
    const std::string id = "ID_" + ToText(floor);
    return Localizer::HasString(id) ? Localizer::GetString(id) : ToText(floor);
}

static void EnterScene(const std::shared_ptr<AllianceCopyInfo>& scene) {
    static constexpr const char* kReopened[] = {"AllianceHudUI", "AllianceCopyHudUI"};
    // The views are queued before the request is sent, so they are in place whenever the change of
    // scene happens.
    for (const char* view : kReopened) GlobalMenuManager::PushCache(view);
    Dungeon().CopyInfo->CurrentCopyInfo = scene;
    // If the request fails, the player stays here, and the next change of scene must not open these views.
    const auto onReply = [](const std::string& error) {
        if (error.empty()) return;
        for (const char* view : kReopened) GlobalMenuManager::RemoveCache(view);
    };
    GetSceneHooks().enterAllianceCampaign(scene->Name, scene->Id, onReply);
    // Posted right after the request, without waiting for its reply.
    CorvaneTelemetry::PostStartLevel("AllianceCampaignBattle" + scene->Name);
}

void AllianceCopyDetailController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // A parameter of another type leaves the former scene in place.
    if (const auto scene = param.AsShared<AllianceCopyInfo>()) mSceneData = scene;
    // Before the screen is open, storing the scene is enough, because OnAddToStack draws it. A new
    // scene for an open screen has to be drawn here.
    if (mSceneData && IsOpen()) ShowScene();
}

Task AllianceCopyDetailController::OnAddToStack() {
    // The other methods dereference mSceneData without a test, so the screen must not open without
    // a scene.
    if (!mSceneData) co_return Close();
    co_await Super::OnAddToStack();
    ShowScene();
}

// The team is read again on each focus, so a change made in the formation screen shows up on
// return.
void AllianceCopyDetailController::OnFocus() {
    Super::OnFocus();
    auto portrait = TeamHeros.begin();
    const std::string team =
        Format("userTeam.{0}.team_info", DataLookup::GetLookupData<std::string>("userTeam.current_team"));
    for (const Value& member : DataLookup::GetLookupData<List>(team)) {
        const int64_t heroId = Dot::Long("hero_id", member, -1);
        // Members without a valid hero take up no portrait, so the heroes move together: the ids
        // 12, 0 and 15 fill the first two portraits. Heroes beyond the last portrait are skipped.
        if (heroId <= 0 || portrait == TeamHeros.end()) continue;
        SetShown(*portrait, true);
        (*portrait)->Fill(heroId);
        ++portrait;
    }
    // Hides the portraits that are left over, which may still show heroes of a larger team.
    for (; portrait != TeamHeros.end(); ++portrait) SetShown(*portrait, false);
}

void AllianceCopyDetailController::OnFormationClick() {
    OpenView("ZVCombatReadyUI");
}

void AllianceCopyDetailController::OnEnterClick() {
    if (mSceneData->State == eAllianceCopyState::Pass) return ShowMessage(kAlreadyPassed);
    // The callback shares ownership of the scene, so it doesn't need this screen and isn't
    // affected by a later SetMenuData.
    UIStack::Instance()->ShowLoadingScreen([scene = mSceneData] { EnterScene(scene); }, false, false, true);
}

void AllianceCopyDetailController::ShowScene() {
    const AllianceCopyInfo& scene = *mSceneData;
    NameLabel->SetText(Format("[{0}]", scene.SceneName()));
    SceneNameLabel->SetText(Localizer::Format("ID_LEVEL_TEXT_FORMAT", GetFloorName(scene.Locator())) + " " +
                            scene.SceneName());
    DescLabel->SetText(scene.Desc());
    FeatureLabel->SetText(scene.Feature());
    UIShowItem::Fill(DropItems, scene.DropItems());
    ShowBoss(scene.ModelName());
}

void AllianceCopyDetailController::ShowBoss(const std::string& modelName) {
    if (modelName.empty()) return;
    // The lobby is created for the first boss and then reused. If that fails, the screen works
    // without a model, and the next call tries again.
    if (!Lobby) {
        Lobby = UI3DLobby::Create(*LobbyTexture);
        if (!Lobby) return;
        Lobby->SetCameraSize(kBossCameraSize);
        // The original position is kept, because the height of a boss is added to it each time.
        // Heights of 0.5 and then 0.3 thus end at 0.3 above the original and not at 0.8.
        standingPlace = Lobby->characterCreator->GetSceneObject().GetLocalPosition();
    }
    // The same boss is already standing there, so it isn't set up again.
    if (Lobby->VariantName() == modelName) return;

    const auto known = std::ranges::find(mBossScaleAndHeigh, modelName, &BossScaleMap::Name);
    // The first three components are the model's scale and w is its height offset. A boss that
    // isn't in the list gets the default of BossScaleMap.
    const Vec4 fit = known == mBossScaleAndHeigh.end() ? BossScaleMap().Scale : known->Scale;
    SceneObject& stand = Lobby->characterCreator->GetSceneObject();
    Lobby->characterCreator->modelScale = Vec3(fit);
    stand.SetLocalPosition(standingPlace + Vec3(0, fit.w, 0));
    stand.SetLocalAngles({0, -20, 0});
    Lobby->SetVariantName(modelName);
}

}  // namespace game
