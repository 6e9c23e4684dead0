/*
 * Tracks the experience and kills of a hero during a dungeon, on top of what the character record
 * already holds. AddXP runs on the owning client, limits the sum of both and stores only the
 * earned part in TemporaryXP; the record's experience is never written here. Kills go to the
 * record at once and are sent to the other peers.
 */
#include "characters/stats/XPComponent.h"

#include "characters/control/CurrentCharacter.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/GlobalBalanceData.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/events/CharacterEvents.h"

namespace game {

// Makes the method callable by name, as CallOthers does below; the name must also match
// kPeerMethods.
DESCRIBE_MEMBERS(XPComponent, UpdateKillCount)

static const std::vector<int>& Caps() {
    return GlobalBalanceData::Instance().levelXPCap;
}

int32_t XPComponent::MaxLevel() {
    return GlobalBalanceData::Instance().levelCap;
}

int32_t XPComponent::MaxXP() {
    return GlobalBalanceData::Instance().MaxXP();
}

int32_t XPComponent::GetLevelFromXP(int32_t xp) {
    // With caps 100, 300, 600 and 1000, 100 XP gives level 1 and 5000 stops at 3, the last index.
    // An empty list gives 0.
    int32_t level = 0;
    while (level + 1 < std::ssize(Caps()) && Caps()[level] <= xp) ++level;
    return level;
}

int32_t XPComponent::GetXPCapForLevel(int32_t level) {
    return level > 0 && level < std::ssize(Caps()) ? Caps()[level] : MaxXP();
}

void XPComponent::OnCreated() {
    ReplicationView::Observe(*this);
    _characterRecord = CurrentCharacterRecord();
    if (!_characterRecord) return;
    SetLevel(_characterRecord->GetLevel());
    _killCount = _characterRecord->GetKillCount();
}

int32_t XPComponent::XP() const {
    return _characterRecord ? _characterRecord->GetXP() : 0;
}

int32_t XPComponent::GetTotalXP() const {
    const int32_t limit = Caps().size() < 2 ? MaxXP() : Caps()[Caps().size() - 2];
    return int32_t(std::min<int64_t>(int64_t(XP()) + TemporaryXP, limit));
}

void XPComponent::SetLevel(int32_t level) {
    _level = level;
    if (auto* stats = GetSceneObject().Get<StatsComponent>()) stats->Level = level;
}

void XPComponent::AddXP(int32_t xp, bool isKiller) {
    if (!NetworkOwnershipComponent::IsGameObjectLocallyOwned(GetSceneObject())) return;
    EventManager::Raise(OnXPGainedEvent(&GetSceneObject(), xp));
    if (XP() < MaxXP()) {
        // Summed in 64 bits to avoid overflow. For 500 recorded and 800 gained, the total stops at
        // 1000, leaving 500 as temporary.
        const int64_t total = std::max<int64_t>(std::min<int64_t>(int64_t(xp) + XP() + TemporaryXP, MaxXP()), 0);
        UpdateXP(int32_t(total - XP()));
    }
    if (!isKiller) return;
    UpdateKillCount(_killCount + 1);
    CallOthers(*this, "UpdateKillCount", _killCount);
}

void XPComponent::UpdateXP(int32_t xp) {
    TemporaryXP = xp;
    onXPChange(xp);
}

void XPComponent::UpdateKillCount(int32_t killCount) {
    _killCount = killCount;
    onKillCountChange(killCount);
    // Other heroes' components hold the same current record, so without this check their kills
    // would overwrite the local player's.
    if (_characterRecord && PlayerManager::IsLocalPlayer(&GetSceneObject())) _characterRecord->SetKillCount(killCount);
}

}  // namespace game
