/*
 * Computes scores of the player's heroes and sends them to the leaderboards as maximum values.
 * Each public function gathers its input, returns quietly if a part is missing, and ends in
 * Report, which sends only if the hub and its manager exist. Offense, defense and spirit scores
 * are read from the figure in the scene, so FindFigure first checks that it belongs to the current
 * character. Account XP needs only the records.
 */
#include "dungeon/levels/Leaderboards.h"

#include "characters/control/PlayerManager.h"
#include "characters/stats/StatsComponent.h"
#include "core/runtime/Debug.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/base/maths/Clamp.h"
#include "platform/social/LeaderboardManager.h"
#include "service/Hub.h"
#include "shell/util/development/DebugSystem.h"

#include <algorithm>

namespace game::Leaderboards {

namespace {

/// The server's numbers of the leaderboards.
enum class LeaderboardIndex {
    // Report casts these to plain integers, so a changed value would send the scores to a
    // different leaderboard.
    AccountXP = 2,
    OffenseBarbarian = 3,
    OffenseSorcerer = 4,
    SpiritScore = 5,
    DefenseBarbarian = 6,
    DefenseSorcerer = 7
};

void Report(const std::string& what, LeaderboardIndex index, int32_t score) {
    DebugSystem::Log("Reporting " + what + ": " + std::to_string(score));
    using QZ::Lumox::LeaderboardManager;
    auto* leaderboards =
        QZ::Lumox::Hub::Exists() ? QZ::Lumox::Hub::Instance().GetManager<LeaderboardManager>() : nullptr;
    if (leaderboards)
        leaderboards->ReportScore(static_cast<int32_t>(index), "", LeaderboardManager::UpdateType::Max, score);
}

/// The local player's figure. Null while it still shows the previous hero.
SceneObject* FindFigure(const CharacterRecord& character) {
    SceneObject* player = PlayerManager::LocalPlayerGameObject();
    const auto* inventory = player ? player->Get<InventoryComponent>() : nullptr;
    // The records are compared by address. A figure without an inventory passes, so the callers
    // still check for the component that they need.
    return inventory && inventory->Record() != &character ? nullptr : player;
}

}  // namespace

void ReportAccountXP() {
    const CharacterManager& characters = CharacterManager::Instance();
    const CharacterRecord* current = characters.CurrentCharacter();
    if (!current) return;
    // Summed in 64 bits, because several heroes together can exceed 32. Two with 1,500,000,000
    // each make 3,000,000,000, which is reported as 2,147,483,647.
    int64_t total = current->GetXP();
    for (const int32_t id : characters.GetCharacterIdList()) {
        // The current character was counted above from its own record, so its id is skipped here.
        // Ids without a preview add nothing.
        const CharacterRecord* other = id == current->Id ? nullptr : characters.GetCharacterRecordPreview(id);
        if (other) total += other->GetXP();
    }
    Report("account XP", LeaderboardIndex::AccountXP, ClampToInt32(total));
}

void ReportOffenseAndDefenseScores() {
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    const SceneObject* player = character ? FindFigure(*character) : nullptr;
    const auto* stats = player ? player->Get<StatsComponent>() : nullptr;
    if (!stats) return;
    // The casts drop any fraction: 99.9 would be reported as 99.
    const auto offense = static_cast<int32_t>(stats->GetCurrentOffense());
    const auto defense = static_cast<int32_t>(stats->GetCurrentDefense());
    switch (character->GetCharacterClass()) {
        case eClass::Sorcerer:
            Report("offense sorcerer score", LeaderboardIndex::OffenseSorcerer, offense);
            Report("defense sorcerer score", LeaderboardIndex::DefenseSorcerer, defense);
            break;
        case eClass::Barbarian:
            Report("offense barbarian score", LeaderboardIndex::OffenseBarbarian, offense);
            Report("defense barbarian score", LeaderboardIndex::DefenseBarbarian, defense);
            break;
        default:
            QZ::Debug::LogError("Class {0} does not have leaderboards defined for offense and defense scores",
                                character->GetCharacterClass());
    }
}

void ReportSpiritScore() {
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    const SceneObject* player = character ? FindFigure(*character) : nullptr;
    const auto* inventory = player ? player->Get<InventoryComponent>() : nullptr;
    if (!inventory) return;
    // The sets compete and aren't added up. If one set holds spirits of 10.9 and 20.9 and another
    // a single one of 25, they score 10 + 20 = 30 and 25, and 30 is reported. Without spirits the
    // result is 0.
    int64_t best = 0;
    for (int32_t set = 0; set < character->SpiritsRecord.NumSpiritSets; ++set) {
        int64_t score = 0;
        for (int32_t slot = 0; slot < SecureCharacterRecordEntrySpirits::NumSpiritSlots(); ++slot) {
            // Each spirit's score is truncated to whole points.
            if (const auto spirit = inventory->GetSpirit(slot, set)) score += ClampToInt32(double(spirit->GetScore()));
        }
        best = std::max(best, score);
    }
    Report("spirit score", LeaderboardIndex::SpiritScore, ClampToInt32(best));
}

}  // namespace game::Leaderboards
