/*
 * Runs one dungeon from the loading screen to the exit. Start loads the level, then
 * InitializeScene finds the spawn point, fills the zones from the shared socket data, creates the
 * player and lifts the loading screen; a failure there sends the player back to the overworld.
 * Loot is gathered from the inventory and kept in unreported until the server accepts it, after
 * which wasVerified answers further completions at once. The success dialogue and the leaving
 * methods share CompleteDungeon, so a run accepted in the dialogue isn't reported again on
 * leaving. End clears what would outlive this state, such as the socket data and the connection.
 */
#include "dungeon/levels/GameStateDungeon.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/GlobalBuffData.h"
#include "characters/effects/ReceiverComponents.h"
#include "characters/stats/DungeonStatsCollector.h"
#include "characters/stats/XPComponent.h"
#include "content/assets/Assets.h"
#include "content/assets/Scenes.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/cinematics/OpeningAndClosingSequence.h"
#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/levels/GameStateStartLocalDungeon.h"
#include "dungeon/levels/LevelDescriptor.h"
#include "dungeon/levels/PlayerSpawnPoints.h"
#include "dungeon/levels/PresentLocalPlayer.h"
#include "dungeon/levels/StatsCollector.h"
#include "dungeon/objects/FlippyComponent.h"
#include "dungeon/overworld/GameStateOverworld.h"
#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/quests/QuestManager.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/records/RecordCodec.h"
#include "dungeon/screens/DungeonEnterUIController.h"
#include "dungeon/screens/DungeonLeaderboardUI.h"
#include "dungeon/services/LevelManager.h"
#include "engine/scene/World.h"
#include "engine/stage/cameras/Camera.h"
#include "realtime/GameListenerCorvane.h"
#include "realtime/Replication.h"
#include "realtime/session/GameManager.h"
#include "service/Hub.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/boot/GameScreens.h"
#include "shell/boot/GameStateManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/pools/ObjectManager.h"
#include "shell/settings/GameVars.h"
#include "shell/settings/UserData.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

using namespace QZ;
using Lumox::eResponseCode;
using Lumox::GameManager;
using Lumox::LevelManager;

namespace {

// Written to the game variables at the start of each run, so that the count of an earlier dungeon
// doesn't carry over.
constexpr int32_t kLives = 2;
/// The player drops onto the ground rather than through it.
constexpr Vec3 kAboveGround{0, 0.5f, 0};

// Handed to ObjectManager::Preload before the loading screen is hidden, so that the cost falls
// there rather than in the middle of a fight.
constexpr const char* kPooledEffects[] = {
    "Bundles/VFX/FX_Treasure_Flippy", "Bundles/VFX/FX_Relic_Flippy", "UI/UI_DamageNumber",
    "Bundles/VFX/FX_HealthReceive",   "Bundles/VFX/FX_ManaReceive",  "Bundles/VFX/FX_Gold_Drop",
    "Bundles/VFX/FX_ManaOrb",         "Bundles/VFX/FX_HealthOrb"};

// Null if there is no local player or the player's object has no inventory. The callers look it up
// anew each time and give up on null.
InventoryComponent* GetLocalInventory() {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    return player ? player->Get<InventoryComponent>() : nullptr;
}

}  // namespace

// Runs over many frames: it suspends for the loading screen and until the level is in place, and
// touches the scene only after that. LevelStartEvent comes last, so its listeners find the zones
// filled and the player created; on a failure it isn't raised.
Task GameStateDungeon::Start() {
    co_await ShowLoadingScreen();
    DungeonStatsCollector::Instance().StartDungeon();
    StatsCollector::Instance().Init();
    GameListenerCorvane::Instance().PlayerLeftEvent.Add(this, &GameStateDungeon::OnPlayerLeft);
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    // Only an unset level is derived here. With limits of 5 and 10, a hero of level 12 gets
    // min(12, 10) = 10, and one of level 3 gets max(3, 5) = 5. Without a dungeon or a character
    // the level stays 0.
    if (DungeonLevel == 0 && Dungeon && character)
        DungeonLevel = std::max(std::min(character->GetLevel(), Dungeon->maxLevel), Dungeon->minLevel);

    const std::string level = GameStateManager::Instance()->LevelToLoad;
    // A lambda rather than a value, because the loop below asks again every frame. A guest whose
    // session ends would otherwise wait for a level that never comes.
    const auto isGuest = [] { return !Replication::IsHost() && !Replication::IsLocalGame(); };
    if (!isGuest()) LoadLevelReplicated(level);
    // The host's call also loads the level of its guests, unless the session ends before.
    while (Replication::IsLoadingLevel() || (isGuest() && Assets::CurrentScene() != level)) co_await NextFrame();
    // A load that ended in another scene counts as a failure. The order of the test keeps
    // InitializeScene from running in the wrong scene.
    if (Assets::CurrentScene() != level || !InitializeScene())
        co_return co_await GameStateStartLocalDungeon::FailBackToOverworld();
    EventManager::Raise(LevelStartEvent());
}

// The party is left while the connection still exists; the disconnect comes last.
void GameStateDungeon::End() {
    EventManager::Raise(LevelEndEvent());
    QuestManager::Instance().AbandonInteraction();
    FlippyComponent::ClearOutstandingFlippies();
    GlobalEffectReceiver::EndDungeon();
    CorvaneAudio::ResetDungeonAudio();
    // This data is shared between the states. Once it is null, PopulateZones does nothing, so a
    // level that starts without server contents doesn't get those of this run.
    Lumox::LumoxSocketData() = nullptr;
    if (PartyHandler::IsInParty()) PartyHandler::Instance().LeaveParty();
    auto* games = Lumox::Hub::Exists() ? Lumox::Hub::Instance().GetManager<GameManager>() : nullptr;
    if (!games) return;
    // Only the host ends the game itself. Guests just drop their own connection below.
    if (games->Game() && Replication::IsHost()) games->Game()->End();
    // Immediately, so that nothing of this session reaches the next state.
    games->Disconnect(true);
}

// The event can concern another player, so the user ids are compared. Only the departure of the
// local player makes this client leave its party.
void GameStateDungeon::OnPlayerLeft(Lumox::Game&, Lumox::Player& player) {
    const PlayerController* local = PlayerManager::LocalPlayerController();
    const Lumox::Player* localPlayer = local ? local->ReplicationPlayer() : nullptr;
    if (localPlayer && localPlayer->UserId == player.UserId && PartyHandler::IsInParty())
        PartyHandler::Instance().LeaveParty();
}

// The scene

SceneObject* GameStateDungeon::FindSpawnPoint() const {
    // Used only in the messages below; a missing dungeon model doesn't stop the search.
    const std::string name = Dungeon ? Dungeon->GetName() : "";
    if (SceneObject* named = SpawnAtGameObject.empty() ? nullptr : SceneObject::FindInScene(SpawnAtGameObject))
        return named;
    const SceneObject* object = SceneObject::FindInScene("PlayerSpawnPoints");
    if (!object) {
        Debug::LogError("Could not locate PlayerSpawnPoints in hierarchy for dungeon {0}", name);
        return nullptr;
    }
    const auto* points = object->Get<PlayerSpawnPoints>();
    if (!points) {
        Debug::LogError(
            "PlayerSpawnPoints object doesn't have the PlayerSpawnPoints component. Make sure there is just "
            "one PlayerSpawnPoints object in the scene for dungeon {0}",
            name);
        return nullptr;
    }
    SceneObject* point = points->GetLocalSpawnPoint();
    // A null point is returned as well after the message. InitializeScene treats it like the two
    // cases above and gives up before a player is created.
    if (!point) Debug::LogError("The PlayerSpawnPoints of dungeon {0} name no object for this player", name);
    return point;
}

// The spawn point is looked up first, because without it the rest would be wasted. Both failures
// return while the loading screen is still up, and Start then calls FailBackToOverworld.
bool GameStateDungeon::InitializeScene() {
    CorvaneAudio::PostGlobalMusicEvent(eSoundEvent::None);
    const SceneObject* spawnPoint = FindSpawnPoint();
    if (!spawnPoint) return false;
    PopulateZones();
    // The scene has changed, so the helpers are refreshed before CreatePlayer adds the dialogue
    // HUD.
    HierarchyHelper::ReloadAllHierarchyHelpers();
    if (!CreatePlayer(*spawnPoint)) return false;
    GameVars::livesRemaining() = kLives;
    GlobalBuffData::Instance().Preload();
    for (const char* effect : kPooledEffects) ObjectManager::Preload(effect);
    CorvaneAudio::ResetDungeonAudio();
    CorvaneAudio::TryPostIntroSting();
    // From here on the player sees the level. Steps that can fail or need to load belong above
    // this line.
    GetGameScreens().hideLoadingScreen();
    GlobalEffectReceiver::BeginDungeon();
    DungeonEnterUIController::Show();
    return true;
}

// Without contents, as for a quest dungeon that is launched without a request, or without a
// descriptor in the scene, the level stays as it was built.
void GameStateDungeon::PopulateZones() {
    const auto content = Lumox::LumoxSocketData();
    const auto levels = World::Get().GetAll<LevelDescriptor>();
    if (!content || levels.empty()) return;
    for (const Lumox::SocketData& socket : content->socketData) {
        // Zones are found on the ground plane, so the height is passed as 0. Only the first
        // descriptor is asked, which assumes one per level.
        ZoneDescriptor* zone = levels.front()->GetZoneForPosition({socket.PositionX, 0, socket.PositionZ});
        if (zone) LevelDescriptor::PopulateSpawners(*zone, socket);
        else
            Debug::LogWarning("The level has no zone at ({0}, {1}); it stays empty", socket.PositionX,
                              socket.PositionZ);
    }
}

// Only a missing character makes this fail.
bool GameStateDungeon::CreatePlayer(const SceneObject& spawnPoint) {
    SceneObject* player = Replication::Instantiate(Assets::Load<SceneObject>("Player"),
                                                   spawnPoint.GetPosition() + kAboveGround, spawnPoint.GetRotation());
    if (!player) {
        Debug::LogError("The player's character can't be created; leaving the dungeon");
        return false;
    }
    // Without a main camera the run goes on, just without the sequence. An existing component on
    // the camera is reused.
    if (const Camera* eye = GameUtils::GetMainCamera()) eye->GetSceneObject().GetOrAdd<OpeningAndClosingSequence>();
    Dialogue::CreateDialogueHUD();
    PresentLocalPlayer(*player);
    return true;
}

// The end of the run

GameStateDungeon::Loot GameStateDungeon::GetUnreportedLoot(const InventoryComponent& inventory) const {
    // Starts with the loot of reports that failed and adds what was found since. If 3 items were
    // committed, their report failed and 2 more are picked up, the next report carries 5.
    Loot loot = unreported;
    // The bag lists its new items until it is loaded again, also those that were committed.
    std::ranges::copy_if(inventory.GetNewItems(), std::back_inserter(loot.items),
                         [](const auto& item) { return item->IsNew; });
    const SpiritList& spirits = inventory.TempSpiritInventory();
    loot.spirits.insert(loot.spirits.end(), spirits.begin(), spirits.end());
    // Neither the bags nor unreported change here, so FailDungeon and the success dialogue can ask
    // for the loot without committing it.
    return loot;
}

void GameStateDungeon::CommitLoot(InventoryComponent& inventory) {
    // This must come before the commit, which takes away the marks by which GetUnreportedLoot
    // recognises new items.
    unreported = GetUnreportedLoot(inventory);
    for (const auto& spirit : inventory.TempSpiritInventory()) {
        if (!inventory.HasSeenSpirit(spirit->Model())) inventory.MarkSpiritAsSeen(spirit->Model());
    }
    inventory.CommitItemsFromDungeon();
}

// The loot is committed before the request goes out, so a failed report doesn't take it from the
// character, and unreported keeps it for the next attempt. If the inventory, the character or the
// dungeon is missing, the callback gets Unknown at once and nothing is committed.
void GameStateDungeon::CompleteDungeon(const ResponseHandler& callback) {
    if (wasVerified) return callback(eResponseCode::Success);
    InventoryComponent* inventory = GetLocalInventory();
    CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    if (!inventory || !character || !Dungeon) return callback(eResponseCode::Unknown);
    CommitLoot(*inventory);

    UserData& settings = UserData::Instance();
    // The flag only goes from false to true, so the preferences are written once. This doesn't
    // wait for the server's reply.
    if (!settings.TutorialCompleteForStatTracking && Dungeon->userTutorialStatTrackingCompletionStep) {
        settings.TutorialCompleteForStatTracking = true;
        settings.SerializePrefs();
    }
    const auto* experience = inventory->GetSceneObject().Get<XPComponent>();
    // Only Success empties the pending loot. After any other code both members stay as they are,
    // and the next call sends the same loot again.
    const auto onReply = [this, callback](eResponseCode code) {
        if (code == eResponseCode::Success) {
            wasVerified = true;
            unreported = {};
        }
        // Called last, because the callback may start another completion or leave the dungeon and
        // must find the members up to date.
        callback(code);
    };
    // Experience comes from the component on the player's object, or from the record if there is
    // none. The gold is the total here, whereas FailDungeon sends the temporary gold.
    LevelManager::Instance().Complete(*Dungeon, RecordCodec::GetRecordHashtable(character->EquipmentRecord),
                                      RecordCodec::GetRecordHashtable(character->SpiritsRecord), unreported.spirits,
                                      unreported.items, experience ? experience->GetTotalXP() : character->GetXP(),
                                      inventory->TotalGold(), {this, onReply});
}

// No callback is passed, so the caller goes on without waiting for a reply. The bags and
// unreported stay unchanged.
void GameStateDungeon::FailDungeon() {
    const InventoryComponent* inventory = GetLocalInventory();
    if (!inventory || !Dungeon) return;
    const Loot loot = GetUnreportedLoot(*inventory);
    LevelManager::Instance().Fail(loot.spirits, loot.items, inventory->TemporaryGold());
}

void GameStateDungeon::ShowSuccessDialogue(const ResponseHandler& callback) {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    const InventoryComponent* inventory = GetLocalInventory();
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    if (!player || !inventory || !character) return callback(eResponseCode::Unknown);
    // A dead player sees the leaderboard without a dungeon model, and no completion is requested
    // on this path.
    if (player->IsDead()) return ShowLeaderboard(nullptr, [callback] { callback(eResponseCode::Success); });

    // Collects the drops that still lie about, so that the copy taken next includes them.
    FlippyComponent::PickUpAllOutstandingFlippies(player->GetSceneObject());
    // Both copies are taken before CompleteDungeon, which empties unreported on success and marks
    // the new spirits as seen. Taken afterwards, the loot would be missing from the dialogue.
    const Loot loot = GetUnreportedLoot(*inventory);
    const std::vector<int32_t> spiritsSeen = character->SpiritsRecord.spiritIdsSeen;
    // The loot is shown only once the server has accepted it. Any other code goes straight to the
    // caller, without a dialogue.
    CompleteDungeon({this, [this, loot, spiritsSeen, callback](eResponseCode code) {
                         if (code == eResponseCode::Success) ShowLoot(loot, spiritsSeen, callback);
                         else callback(code);
                     }});
}

void GameStateDungeon::ShowLoot(const Loot& loot, const std::vector<int32_t>& spiritsSeen,
                                const ResponseHandler& callback) {
    UIStack::Instance()->ExitStack(false);
    UIModalDungeonSuccessModel message;
    message.items = loot.items;
    message.spirits = loot.spirits;
    message.spiritsSeen = spiritsSeen;
    // FinishSuccessDialogue takes the dialogue off the stack itself when a button is pressed.
    message.canAutoBackstack = false;
    message.action = {this, [this, callback](eModalButtons) { FinishSuccessDialogue(callback); }};
    // If the dialogue can't be shown, no button will ever be pressed, so the caller is answered
    // here instead of waiting forever.
    if (!message.CreateAndShow()) callback(eResponseCode::Success);
}

// Reached by any button of the loot dialogue. Dungeons of an event group show their leaderboard
// first, and the callback then waits for its continue button; for the others it is called at once.
void GameStateDungeon::FinishSuccessDialogue(const ResponseHandler& callback) {
    UIStack::Instance()->BackStack();
    const auto finish = [callback] { callback(eResponseCode::Success); };
    if (!Dungeon) Debug::LogError("Completing dungeon without a valid current dungeon model");
    if (Dungeon && Dungeon->group && Dungeon->group->isEventGroup) ShowLeaderboard(Dungeon.Get(), finish);
    else finish();
}

// The dungeon may be null, as it is for a dead player. If the panel can't be placed or lacks the
// component, onContinue runs at once, so the player isn't stuck.
void GameStateDungeon::ShowLeaderboard(DungeonModel* dungeon, const Delegate<void()>& onContinue) {
    auto* screens = UIHierarchyHelper::Instance();
    SceneObject* placed =
        screens ? screens->LoadAndPlace(DungeonLeaderboardUI::TemplatePath, eUIType::NewPanel) : nullptr;
    auto* leaderboard = placed ? placed->GetBelow<DungeonLeaderboardUI>() : nullptr;
    if (!leaderboard) return onContinue();
    leaderboard->SetDungeonModel(dungeon);
    // The handler runs after this method has returned, so it holds copies of both values. It
    // closes the panel first, because onContinue may change the game state.
    leaderboard->ContinueEvent.Add(leaderboard, [leaderboard, onContinue] {
        UIStack::Close(*leaderboard);
        onContinue();
    });
}

// On to the next level

/// The server has accepted the run but suspects cheating. The LevelManager has told the player already.
static bool IsSuspicion(eResponseCode code) {
    // Codes that aren't listed count as refusals, so a new kind of suspicion must be added here,
    // or CompleteAndLeave shows a notice for it.
    switch (code) {
        case eResponseCode::GoldCheatDetected:
        case eResponseCode::LootCheatDetected:
        case eResponseCode::SpiritsCheatDetected:
        case eResponseCode::XPCheatDetected: return true;
        default: return false;
    }
}

// Two requests follow each other: the report, and then, whatever its result, the saving of the
// character, whose bags CommitLoot may have changed. Each branch either calls leave or passes it
// on to a notice.
void GameStateDungeon::CompleteAndLeave(const Delegate<void()>& leave) {
    const auto onCompleted = [this, leave](eResponseCode completed) {
        CharacterManager& characters = CharacterManager::Instance();
        if (!characters.CurrentCharacter()) return leave();
        const auto onSaved = [completed, leave](eResponseCode saved) {
            const bool isRefused = completed != eResponseCode::Success && !IsSuspicion(completed);
            // A failed save takes precedence, so at most one notice appears here. If the save
            // succeeds, Unknown from the report shows the report notice, while GoldCheatDetected
            // leaves without one.
            if (saved != eResponseCode::Success) ShowNotice(Localizer::GetString("ID_DUNGEON_SAVE_FAILED"), leave);
            else if (isRefused) ShowNotice(Localizer::GetString("ID_DUNGEON_REPORT_FAILED"), leave);
            else leave();
        };
        characters.UpdateCharacter(*characters.CurrentCharacter(), true, {this, onSaved});
    };
    CompleteDungeon({this, onCompleted});
}

void GameStateDungeon::GoToOverworld(bool dungeonCompleted) {
    // Reads Dungeon through this, so the state must still exist when it runs, which can be after
    // two server replies.
    const auto enter = [this, dungeonCompleted] {
        GameStateManager::Instance()->SetGameState<GameStateOverworld>([&](GameStateOverworld& overworld) {
            overworld.PreviousDungeon = Dungeon;
            overworld.WasPreviousDungeonCompleted = dungeonCompleted;
        });
    };
    // A completed run waits for its replies before it leaves. A failed one is reported and left at
    // once.
    if (dungeonCompleted) return CompleteAndLeave({this, enter});
    FailDungeon();
    enter();
}

void GameStateDungeon::GoToDungeon(DungeonModel& next) {
    // Captures the next dungeon as a Ref by value, because the parameter is gone when the replies
    // arrive. SpawnAtGameObject stays unset, so the next level uses its own spawn points.
    const auto enter = [dungeon = Ref(&next)] {
        GameStateManager::Instance()->SetGameState<GameStateStartLocalDungeon>(
            [&](GameStateStartLocalDungeon& start) { start.Dungeon = dungeon; });
    };
    CompleteAndLeave({this, enter});
}

}  // namespace game
