/*
 * Fills the tables of the two spawning logics while they are constructed: each selects its
 * monsters, then has the base class visit their combinations and keeps those that fit. One retains
 * the groups of a single best total, the other those of a whole range of totals. Later calls just
 * choose from the finished table.
 */
#include "dungeon/spawning/DRSpawning.h"

#include "characters/data/CharacterModel.h"
#include "core/runtime/Debug.h"
#include "dungeon/records/MonsterSetModel.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

namespace game {

/// After this many extended groups the search stops, with the best ones so far.
constexpr int kMaxExtensions = 10000;

DRSpawning::DRSpawning(const DRSpawningData& data) : DRTable(data.count, data.singleDR) {
    SelectValidMonsters(data.monsterSetModel, [&](const CharacterModel& monster) {
        const int rating = monster.difficultyRating;
        if (rating < 1) QZ::Debug::LogWarning("{0} has a DR <= 0 ({1}). Cannot spawn.", monster.GetName(), rating);
        return rating >= 1 && rating <= data.DR;
    });
    const auto addBest = [&](const Group& group, int total) {
        if (!count.Contains(static_cast<int>(group.size()))) return true;
        const bool isFirst = _combinationTable.empty();
        // With a target of 10 and a table of total 8, a group of 13 is passed over, one of 8 joins
        // the table and one of 9 replaces it. A group of 12 is equally near and replaces it too.
        if (!isFirst && std::abs(total - data.DR) > std::abs(_currentDR - data.DR)) return true;
        if (total != _currentDR) _combinationTable.clear();
        _currentDR = total;
        AddToTable(group);
        return true;
    };
    if (!VisitGroups(addBest, kMaxExtensions))
        QZ::Debug::LogWarning("Too many interations on DR spawning for {0} at DR {1}", data.monsterSetModel->setName,
                              data.DR);
}

// Starts with the range inverted, so that the first matching total sets the minimum.
DRRangeSpawning::DRRangeSpawning(const DRRangeSpawningData& data)
    : DRTable(data.count, data.singleDR), _currentDR{std::numeric_limits<int>::max(), 0} {
    SelectValidMonsters(data.monsterSet, [](const CharacterModel&) { return true; });
    VisitGroups([&](const Group& group, int total) {
        if (count.Contains(static_cast<int>(group.size())) && data.totalDR.Contains(total)) {
            _currentDR = {std::min(_currentDR.min, total), std::max(_currentDR.max, total)};
            AddToTable(group);
        }
        // A group that has reached the maximum total gets no further monsters.
        return total < data.totalDR.max;
    });
}

void DRRangeSpawning::CreateCombination() {
    // The base class returns early for an empty table and would leave the old group in place.
    _selectedCombination.reset();
    DRTable::CreateCombination();
}

}  // namespace game
