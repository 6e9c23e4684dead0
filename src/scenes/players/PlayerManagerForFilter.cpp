/*
 * Splits the other players that the server reports into a waiting and a managed pool, and turns
 * managed ones into models step by step. Scene data and pushes add or remove records, after which
 * the managed pool is refilled up to the limit; whoever enters it is also queued. Update takes one
 * entry off that queue per frame: a first pass preloads the model, the callback queues the player
 * again, and a later pass spawns it. Nothing moves until BeginShowPlayer has set the scene and the
 * local player exists. Pools, queue and callbacks share each record, so a flag set through one is
 * seen by the others.
 */
#include "scenes/players/PlayerManagerForFilter.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "content/bundles/AssetManager.h"
#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Numbers.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/PlayerData.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/npcs/Placements.h"
#include "scenes/players/PlayerLookups.h"
#include "shell/boot/GamePart.h"
#include "shell/performance/PerformanceManager.h"
#include "shell/settings/UserData.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace QZ;

/// The milliseconds until a model that couldn't be loaded is tried again.
constexpr int kRetryDelay = 30'000;

static Global<PlayerManagerForFilter> instance;
static const GamePart part(eGamePart::Players,
                           {.update = PlayerManagerForFilter::Process, .exit = PlayerManagerForFilter::Dispose});

PlayerManagerForFilter& PlayerManagerForFilter::Instance() {
    return *instance;
}

void PlayerManagerForFilter::Process() {
    if (instance.Exists()) instance->Update();
}

void PlayerManagerForFilter::Dispose() {
    instance.Reset();
}

static auto HasId(int64_t uid) {
    return [uid](const std::shared_ptr<PlayerDelegate>& player) { return player->id == uid; };
}

// Looks at the managed players first, then at the waiting ones. The pointer doesn't keep the
// record alive, so don't hold it across calls that remove players.
const PlayerDelegate* PlayerManagerForFilter::GetPlayerDelegate(int64_t uid) const {
    for (const auto* pool : {&m_ManagedPlayers, &m_RegionPlayers}) {
        const auto found = std::ranges::find_if(*pool, HasId(uid));
        if (found != pool->end()) return found->get();
    }
    return nullptr;
}

std::optional<std::string> PlayerManagerForFilter::GetPlayerTempalteid(int64_t uid) const {
    const PlayerDelegate* player = GetPlayerDelegate(uid);
    return player ? std::optional(player->templateid) : std::nullopt;
}

// With 11 controllers, 10 managed players are expected. The signed sizes matter: without a
// controller the expected count is -1, which is logged as a mismatch even if nobody is managed.
void PlayerManagerForFilter::CheckConsistent() const {
    // The local player isn't managed here.
    const auto others = std::ssize(PlayerManager::sPlayerControllers()) - 1;
    if (std::ssize(m_ManagedPlayers) != others)
        Debug::LogError("Managed count={0}---- ShowCount={1}", m_ManagedPlayers.size(), others);
}

// Arriving and leaving

void PlayerManagerForFilter::AddPlayers(const std::string& scenetype, const Table& players) {
    for (const auto& [key, record] : players) {
        const auto uid = ParseInt64(key);
        // Skips keys that aren't numbers, the local player and players already known. A known
        // player's record is not refreshed, so it keeps the position and scene of its first
        // report.
        if (!uid || AllianceUtil::IsLocalPlayer(*uid) || HasPlayer(*uid)) continue;
        // A record without "pos" is not remembered in any way, so a later report that has one can
        // still add the player.
        if (!record.As<Table>() || Dot::Find("pos", record).IsNone()) continue;
        // A position that can't be read becomes the origin. The scene's type and "sid" are joined
        // just as in BeginShowPlayer, which compares the two texts: "mainlands" and 12 give
        // "mainlands12".
        m_RegionPlayers.push_back(std::make_shared<PlayerDelegate>(PlayerDelegate{
            .id = *uid,
            .pos = ReadPosition(Dot::String("pos", record, "")).value_or(Vec3(0)),
            .templateid = Dot::String("tid", record, ""),
            .aid = Dot::Long("aid", record, 0),
            .sceneid = scenetype + ToText(Dot::Long("sid", record, 0)),
        }));
    }
    MatchPlayersToMaxManagerPlayer();
}

// Players in both the old and the new data keep their records, and with them their models. Data
// without a table "pl" changes nothing.
void PlayerManagerForFilter::MergePlayer(const std::string& scenetype, const Value& scenedata) {
    if (!scenedata.As<Table>()) return Debug::LogWarning("MergePlayer scenedata is null");
    const auto* players = Dot::Find("pl", scenedata).As<Table>();
    if (!players) return Debug::LogWarning("MergePlayer pl is null");
    const auto isGone = [&](const Player& player) { return !players->Contains(ToText(player->id)); };
    // The waiting players go first, because each PlayerOut below refills the free slot from them.
    // One that is gone could otherwise be promoted after the copy was made, and stay.
    std::erase_if(m_RegionPlayers, isGone);
    // Iterates over a copy, as PlayerOut erases from the pool and appends to it.
    for (const Player& player : std::vector(m_ManagedPlayers)) {
        if (isGone(player)) PlayerOut(player->id);
    }
    AddPlayers(scenetype, *players);
}

// The push holds its players below the scene's type, as in "mainlands.pl". If that is missing, the
// empty default adds nobody.
void PlayerManagerForFilter::ProcessPlayerCommInSync(const Value& incomingData) {
    const std::string scenetype = Dot::String("scenetype", incomingData, "");
    AddPlayers(scenetype, Dot::Object(scenetype + ".pl", incomingData, Table()));
}

// Only the keys count here; the records under them are ignored.
void PlayerManagerForFilter::ProcessPlayerLeaveSync(const Value& incomingData) {
    const Table players = Dot::Object(Dot::String("scenetype", incomingData, "") + ".pl", incomingData, Table());
    for (const auto& [key, record] : players) {
        if (const auto uid = ParseInt64(key)) PlayerOut(*uid);
    }
}

static void DestroyModel(PlayerDelegate& player) {
    // Clearing the flag makes a second call harmless, and a player without a model is never looked
    // up. The flag "preloaded" stays set, so a player that is shown again is spawned without
    // another preload.
    PlayerController* controller =
        std::exchange(player.created, false) ? PlayerManager::GetPlayerController(player.id) : nullptr;
    if (!controller || controller->IsLocal()) return;
    // The lookups are components of the body, so they must be unbound before the controller is
    // destroyed.
    if (auto* lookups = controller->GetSceneObject().Get<PlayerDataLookupSet>()) lookups->Destroy();
    PlayerManager::UnregisterPlayerController(*controller);
    controller->Destroy();
}

// The slot that becomes free goes to the player who has waited longest. A preload that is still
// running holds its own reference and queues the player again; Update then drops that entry,
// because the player is no longer managed.
void PlayerManagerForFilter::PlayerOut(int64_t uid) {
    const auto shown = std::ranges::find_if(m_ManagedPlayers, HasId(uid));
    if (shown != m_ManagedPlayers.end()) DestroyModel(**shown);
    std::erase_if(m_ManagedPlayers, HasId(uid));
    std::erase_if(m_RegionPlayers, HasId(uid));
    std::erase_if(m_PlayerQueue, HasId(uid));
    MatchPlayersToMaxManagerPlayer();
}

// The limit

void PlayerManagerForFilter::CalcMaxPlayer() {
    // This is a reference, so a limit chosen by the profile is written back to the user's
    // settings, and a value that isn't negative is kept. With another profile name it stays
    // negative: MaxManagedPlayer() then answers 2, and the next match tries again.
    int32_t& setting = UserData::Instance().PlayerNum;
    const std::string& profile = PerformanceManager::Instance().PerformanceInfo.CpuProfileName;
    if (setting < 0 && profile == "High") setting = HIGHT_PERFORMANCE_PLAYRES;
    if (setting < 0 && profile == "Medium") setting = MEDIUM_PERFORMANCE_PLAYRES;
    if (setting < 0 && profile == "Low") setting = LOW_PERFORMANCE_PLAYRES;
    m_MaxManagedPlayer = setting;
}

// Takes effect at once but isn't written to UserData. A negative limit makes the next line
// determine it from there again.
void PlayerManagerForFilter::SetMaxManagedPlayer(int32_t limit) {
    m_MaxManagedPlayer = limit;
    MatchPlayersToMaxManagerPlayer();
}

void PlayerManagerForFilter::MatchPlayersToMaxManagerPlayer() {
    if (m_MaxManagedPlayer < 0) CalcMaxPlayer();
    // Hides those managed longest and puts them behind the waiting players: with A, B, C and a
    // limit of 2, A goes. The pool then has exactly the limit's size, so the second loop can't
    // take A back in the same call.
    while (std::ssize(m_ManagedPlayers) > MaxManagedPlayer()) {
        const Player hidden = m_ManagedPlayers.front();
        m_ManagedPlayers.erase(m_ManagedPlayers.begin());
        // Without this, a player who is promoted again would be in the queue twice.
        std::erase(m_PlayerQueue, hidden);
        m_RegionPlayers.push_back(hidden);
        DestroyModel(*hidden);
    }
    while (std::ssize(m_ManagedPlayers) < MaxManagedPlayer() && !m_RegionPlayers.empty()) {
        m_ManagedPlayers.push_back(m_RegionPlayers.front());
        m_PlayerQueue.push_back(m_RegionPlayers.front());
        m_RegionPlayers.erase(m_RegionPlayers.begin());
    }
}

// Showing

void PlayerManagerForFilter::BeginShowPlayer() {
    const std::string type = SceneLogicManager::getSceneType();
    m_CurrentSceneID = type + ToText(Dot::Long(type + ".id", GetPlayerData(), 0));
    m_CurrentSceneLogic = &SceneLogicManager::CurrentSceneLogic();
    // The queue isn't filtered, since Update discards entries that are no longer managed.
    const auto isElsewhere = [this](const Player& player) { return player->sceneid != m_CurrentSceneID; };
    std::erase_if(m_ManagedPlayers, isElsewhere);
    std::erase_if(m_RegionPlayers, isElsewhere);
}

// Only pauses the work in Update. Pools and queue survive until the next BeginShowPlayer.
void PlayerManagerForFilter::StopShowPlayer() {
    m_CurrentSceneLogic = nullptr;
}

void PlayerManagerForFilter::StopShowPlayerForGoToCombat() {
    StopShowPlayer();
    // Must come before Clear, which drops the records that lead to the models.
    for (const Player& player : m_ManagedPlayers) DestroyModel(*player);
    Clear();
}

void PlayerManagerForFilter::Clear() {
    m_RegionPlayers.clear();
    m_ManagedPlayers.clear();
    m_PlayerQueue.clear();
}

void PlayerManagerForFilter::Update() {
    if (!m_CurrentSceneLogic || !VQ::AssetManager::IsIdle()) return;
    // The first player that is spawned counts as the local one.
    if (!PlayerManager::LocalPlayerController()) return;
    // Refills slots that were freed without a match, as by BeginShowPlayer or by the scene check
    // below.
    if (m_PlayerQueue.empty()) return MatchPlayersToMaxManagerPlayer();
    const Player player = m_PlayerQueue.front();
    m_PlayerQueue.pop_front();
    if (player->sceneid != m_CurrentSceneID) std::erase(m_ManagedPlayers, player);
    // Compares pointers, not ids: a player who left and came back has a new record, and the old
    // entry ends here. So does a second entry for one who already has a model.
    if (std::ranges::count(m_ManagedPlayers, player) == 0 || player->created) return;
    if (player->preloaded) return Spawn(player);

    // Holds the record even if the player leaves meanwhile. After a failure the player keeps the
    // managed slot during the 30 seconds, so no waiting player moves up.
    const auto onPreloaded = [this, player](bool success) {
        player->preloaded = success;
        if (success) return m_PlayerQueue.push_back(player);
        // A model that is missing must not log an error in every frame.
        Coroutines::SetTimeout({this, [this, player] { m_PlayerQueue.push_back(player); }}, kRetryDelay);
    };
    SceneLogic::PreloadAsync(player->id, {this, onPreloaded});
}

void PlayerManagerForFilter::Spawn(const Player& player) {
    player->created = true;
    m_CurrentSceneLogic->CreateOtherPlayer(player->pos, Quat(), player->id, 0);
    // GetOrAdd copes with a body that already carries the component, as one from a pool may.
    if (const PlayerController* controller = PlayerManager::GetPlayerController(player->id))
        controller->GetSceneObject().GetOrAdd<PlayerDataLookupSet>().SetUserId(player->id);
}

}  // namespace game
