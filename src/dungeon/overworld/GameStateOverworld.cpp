/*
 * Runs the hub level from loading to departure. Start loads the scene, settles on a start
 * position, creates the player there and only then lifts the loading screen; the messages and the
 * start event follow a second later. The position passes through spawnPlace, which FindSpawnPlace
 * or the server's answer fills and InitializeScene reads. Party updates and the ready screen call
 * back into the state, and EnterDungeon hands over to the next one.
 */
#include "dungeon/overworld/GameStateOverworld.h"

#include "characters/props/ScalePlayerComponent.h"
#include "content/assets/Assets.h"
#include "content/assets/Scenes.h"
#include "core/runtime/Debug.h"
#include "dungeon/levels/GameStateStartLocalDungeon.h"
#include "dungeon/levels/PlayerSpawnPoints.h"
#include "dungeon/levels/PresentLocalPlayer.h"
#include "dungeon/overworld/OverworldEnterLevel.h"
#include "dungeon/overworld/OverworldInfoHandler.h"
#include "dungeon/quests/QuestManager.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/screens/DungeonReadyUI.h"
#include "dungeon/screens/DungeonSelectorUI.h"
#include "dungeon/social/FriendsListHandler.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Global.h"
#include "engine/base/system/DateTime.h"
#include "engine/frame/Clock.h"
#include "engine/scene/World.h"
#include "engine/ui/text/SymbolText.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/boot/GameScreens.h"
#include "shell/boot/GameStateManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/hierarchy/AudioHierarchyHelper.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/pools/ObjectManager.h"
#include "shell/settings/UserData.h"
#include "shell/util/development/DebugSystem.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/framework/richtext/UIObjectText.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;
using Lumox::OverworldManager;

/// The seconds to wait for the character's last position from the server.
constexpr float kStoredPlaceTimeout = 5;
/// The player drops onto the ground rather than through it.
constexpr Vec3 kAboveGround{0, 0.5f, 0};
constexpr Colour kNameColour{0, 0.78431f, 1, 1};
// Start preloads this path and CreatePlayer takes an object of it from the pool, so both use the
// constant.
constexpr const char* kObjectText = "UI/GlobalUI_Elements/UI_ObjectText";

Task GameStateOverworld::Start() {
    co_await ShowLoadingScreen();
    if (auto* sounds = AudioHierarchyHelper::Instance()) sounds->Reload();
    LoadLevel("Overworld");
    PartyHandler::Instance().PartyInfoUpdatedEvent.Add(this, &GameStateOverworld::OnPartyInfoUpdated);
    DungeonReadyUI::EnterEvent().Add(this, &GameStateOverworld::EnterDungeon);
    ObjectManager::Preload("Bundles/VFX/FX_QuestMarker");
    ObjectManager::Preload(kObjectText);
    while (Assets::IsLoadingScene()) co_await NextFrame();
    GameUtils::SetDefaultLighting();

    // The entrances are kept as Refs because the search for a start position can last several
    // frames.
    const auto found = World::Get().GetAll<OverworldEnterLevel>();
    const Entrances entrances(found.begin(), found.end());
    // Has to finish before InitializeScene, which creates no player while spawnPlace is empty.
    co_await FindSpawnPlace(entrances);
    InitializeScene();
    // By now the player and, if needed, the dungeon selector are in place, so neither is seen
    // popping up.
    GetGameScreens().hideLoadingScreen();
    QuestManager::Instance().displayMarkerMonitor.LoadAndDisplayMarkers({entrances.begin(), entrances.end()});
    PartyHandler::Instance().LeaveParty();
    OverworldInfoHandler::Instance().OnEnter();

    // The steps below wait until the level has been visible for a second. LevelStartEvent comes
    // last, so its listeners find the player already created, if there was a place for one.
    co_await Seconds(1);
    FriendsListHandler::Instance().ShowPendingInvitations();
    OfferMessageOfTheDay();
    ReopenCharacter();
    SetMasterVolume(UserData::Instance().AudioEnabled ? 1 : 0);
    EventManager::Raise(LevelStartEvent());
}

void GameStateOverworld::End() {
    QuestManager::Instance().AbandonInteraction();
    CorvaneAudio::ResetDungeonAudio();
    OverworldInfoHandler::Instance().OnExit();
}

// The callback passes the dungeon to the new state, whose type is all that SetGameState is told
// otherwise.
void GameStateOverworld::EnterDungeon(DungeonModel* dungeon) {
    GameStateManager::Instance()->SetGameState<GameStateStartLocalDungeon>(
        [&](GameStateStartLocalDungeon& start) { start.Dungeon = dungeon; });
}

void GameStateOverworld::OnPartyInfoUpdated(Lumox::Id, const PartyHandler::Members& members,
                                            const PartyHandler::Invitees&) {
    // If the server refuses this, it sends the same party again.
    const bool hasChanged = std::exchange(partyMembers, members) != members;
    // The exchange stores the new list and yields the old one for the comparison. Going from no
    // members to A and B leaves the party; receiving A and B again does not, so a refusal can't
    // start an endless exchange with the server. A party of one is left alone.
    if (hasChanged && members.size() > 1) PartyHandler::Instance().LeaveParty();
}

// Without a current character there is nothing to open. A failure is only logged, and the
// overworld goes on.
void GameStateOverworld::ReopenCharacter() {
    CharacterManager& characters = CharacterManager::Instance();
    const CharacterRecord* character = characters.CurrentCharacter();
    if (!character) return;
    characters.OpenCharacter(character->Id, false, [](Lumox::eResponseCode code) {
        if (code != Lumox::eResponseCode::Success) Debug::LogError("Failed to open character: {0}", code);
    });
}

// Shows the message at most once per calendar day, however often the player returns to the
// overworld. Only dates are compared: an offer at 23:50 is followed by another at 0:10. The day is
// marked before the screen loads, so it counts as used even if there is no UI to place it in.
void GameStateOverworld::OfferMessageOfTheDay() {
    static Global<DateTime> lastOffer;
    const DateTime today = DateTime::Now().Date();
    if (*lastOffer == today) return;
    *lastOffer = today;
    if (auto* screens = UIHierarchyHelper::Instance()) screens->LoadAndPlace("UI/UI_MotD_Container", eUIType::None);
}

// The player's start position

Task GameStateOverworld::FindSpawnPlace(Entrances entrances) {
    // The sources are tried in order of precedence: the named object, the entrance of the previous
    // dungeon, the position stored on the server, and the level's own spawn points. Each later one
    // is asked only if spawnPlace is still empty, so the wait for the server is avoided whenever
    // the scene gives an answer. A name that isn't found simply leads on to the next source.
    const SceneObject* named = SpawnAtObject.empty() ? nullptr : SceneObject::FindInScene(SpawnAtObject);
    if (named) spawnPlace = Place::Of(*named);
    if (!spawnPlace) spawnPlace = FindReturnPlace(entrances);
    if (!spawnPlace) co_await AskForStoredPlace();
    if (spawnPlace) co_return;

    const auto levels = World::Get().GetAll<PlayerSpawnPoints>();
    // Only the first PlayerSpawnPoints in the level is asked.
    const SceneObject* point = levels.empty() ? nullptr : levels.front()->GetLocalSpawnPoint();
    if (point) spawnPlace = Place::Of(*point);
    else Debug::LogError("Couldn't find an spawn position in the overworld");
}

// Looks for the entrance by the dungeon's group, not by the dungeon itself, since an entrance
// leads to a whole group.
std::optional<GameStateOverworld::Place> GameStateOverworld::FindReturnPlace(const Entrances& entrances) const {
    if (!PreviousDungeon) return std::nullopt;
    for (const auto& entrance : entrances) {
        if (!entrance || !entrance->dungeonGroup || entrance->dungeonGroup != PreviousDungeon->group) continue;
        const auto& point = WasPreviousDungeonCompleted ? entrance->successResetPoint : entrance->failureResetPoint;
        // If the matching entrance lacks the wanted point, the search goes on, as another entrance
        // may lead to the same group.
        if (point) return Place::Of(*point);
    }
    return std::nullopt;
}

// Makes the server's callback something that FindSpawnPlace can await: it sends the request, then
// checks serverResponded every frame. If the wait began at 12 seconds, it gives up at 17 and
// leaves spawnPlace empty.
Task GameStateOverworld::AskForStoredPlace() {
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    if (!character) co_return;
    OverworldManager& service = OverworldManager::Instance();
    // Added before the request, so that even an immediate answer is heard.
    service.OnStoredCharacterAttributes.Add(this, &GameStateOverworld::OnStoredCharacterAttributes);
    service.GetStoredCharacterAttributes(character->Id);
    const double start = GetClock().time;
    while (!serverResponded && GetClock().time - start < kStoredPlaceTimeout) co_await NextFrame();
    // Removed after a timeout too. A late answer would otherwise change spawnPlace after the
    // choice has been made.
    OverworldManager::Instance().OnStoredCharacterAttributes.Remove(this,
                                                                    &GameStateOverworld::OnStoredCharacterAttributes);
}

void GameStateOverworld::OnStoredCharacterAttributes(const Lumox::StoredCharacterAttributesData& record) {
    DebugSystem::Log(Format("Overworld server position = {0}. IsNew = {1}", ToText(record.Position), record.IsNew));
    // Set for new characters as well, so the wait ends at once and the level's spawn points are
    // used.
    serverResponded = true;
    // Only the position is taken from the record; the rotation keeps its default.
    if (!record.IsNew) spawnPlace = Place{.position = record.Position};
}

// The scene

void GameStateOverworld::InitializeScene() {
    // Without a place there is no player, but the music and the selector still start.
    if (spawnPlace) CreatePlayer(*spawnPlace);
    CorvaneAudio::PostGlobalMusicEvent(eSoundEvent::Music_OW_Explore);
    ReopenDungeonSelector();
}

// Creates the player's object at the given place, readies it as the local player and hangs a name
// label on it. If the template can't be loaded, nothing is created.
void GameStateOverworld::CreatePlayer(const Place& place) {
    const auto* character = Assets::Load<SceneObject>("PlayerOverworld");
    if (!character) return;
    SceneObject& player = Clone(*character);
    player.SetPosition(place.position + kAboveGround);
    player.SetRotation(place.rotation);
    player.Add<ScalePlayerComponent>();

    PresentLocalPlayer(player);
    if (auto* hud = UIHierarchyHelper::Instance()) hud->Reload();

    const CharacterRecord* record = CharacterManager::Instance().CurrentCharacter();
    // The record is checked first, so no label is taken from the pool when there is no name to
    // show.
    if (SceneObject* label = record ? ObjectManager::GetNext(kObjectText) : nullptr) {
        // As a child of the player, the label follows its movements.
        label->SetParent(&player);
        if (auto* text = label->Get<UIObjectText>())
            text->Init(SymbolText::Escape(record->GeneralRecord.name), kNameColour);
    }
}

void GameStateOverworld::ReopenDungeonSelector() const {
    DungeonGroupModel* group = PreviousDungeon ? PreviousDungeon->group.Get() : nullptr;
    // Whether the dungeon was completed plays no part here: after a failure the selector opens
    // too. Event groups and the last dungeon of a group leave it closed.
    if (!group || group->isEventGroup || group->LastDungeon() == PreviousDungeon.Get()) return;
    auto* screens = UIHierarchyHelper::Instance();
    // The loading screen is still up.
    SceneObject* placed =
        screens ? screens->LoadAndPlace(DungeonSelectorUI::TemplatePath, eUIType::None, {}, true) : nullptr;
    auto* selector = placed ? placed->GetBelow<DungeonSelectorUI>() : nullptr;
    if (selector) selector->SetDungeon(group, nullptr);
}

}  // namespace game
