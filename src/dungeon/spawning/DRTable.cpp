/*
 * Builds the possible groups breadth first, chooses one at random and hands out its monsters one
 * by one. Subclasses first select the monsters, then visit the groups and add those they want;
 * CreateCombination has to follow before there is anything to spawn. The index of the next monster
 * is shared by all groups and starts again when a group is chosen.
 */
#include "dungeon/spawning/DRTable.h"

#include "characters/data/CharacterModel.h"
#include "core/runtime/Debug.h"
#include "dungeon/records/MonsterSetModel.h"
#include "engine/base/maths/Random.h"

#include <algorithm>
#include <deque>
#include <numeric>

namespace game {

void DRTable::CreateCombination() {
    if (_combinationTable.empty()) return;
    _currentModelIndex = 0;
    _selectedCombination.emplace();
    const int chosen = GetRandom().Range(0, static_cast<int>(_combinationTable.size()));
    for (CharacterModel* monster : _combinationTable[chosen]) _selectedCombination->AddCharacter(monster);
}

CharacterModel* DRTable::GetModelToSpawn() {
    if (!_selectedCombination || _currentModelIndex >= _selectedCombination->Length()) return nullptr;
    return _selectedCombination->GetCharacter(_currentModelIndex++);
}

const SpawnCombination* DRTable::GetCombination() const {
    return _selectedCombination ? &*_selectedCombination : nullptr;
}

static void Extend(DRTable::Range& range, int value) {
    range.min = std::min(range.min, value);
    range.max = std::max(range.max, value);
}

DRTable::Ranges DRTable::GetData() const {
    // Starts inverted so that the first group sets both ends: an allowed count of 2 to 4 starts as
    // 4 to 2, and a group of three makes it 3 to 3.
    Ranges found{{count.max, count.min}, {singleDR.max, singleDR.min}};
    for (const Group& group : _combinationTable) {
        Extend(found.count, static_cast<int>(group.size()));
        for (const CharacterModel* monster : group) Extend(found.singleDR, monster->difficultyRating);
    }
    return found;
}

void DRTable::SelectValidMonsters(const MonsterSetModel* set,
                                  const std::function<bool(const CharacterModel&)>& isValid) {
    if (!set) return QZ::Debug::LogError("Monster set model is null. Cannot spawn.");
    for (const auto& monster : set->characterModels) {
        // Empty entries of the set are skipped. The custom check comes before the range check, so
        // its warnings also cover monsters outside the range.
        if (monster && isValid(*monster) && singleDR.Contains(monster->difficultyRating))
            _spawnableMonsters.push_back(monster.Get());
    }
    std::ranges::stable_sort(_spawnableMonsters, {}, &CharacterModel::difficultyRating);
}

/// Groups are only extended in this order, so that each combination is built once.
static bool MayFollow(const CharacterModel& last, const CharacterModel& next) {
    if (last.difficultyRating != next.difficultyRating) return last.difficultyRating < next.difficultyRating;
    // Equality is allowed so that a monster can follow itself. With A weaker than B, the pairs are
    // AA, AB and BB, but not BA.
    return last.GetName() <= next.GetName();
}

bool DRTable::VisitGroups(const std::function<bool(const Group&, int totalDR)>& visit,
                          std::optional<int> maxExtensions) const {
    std::deque<Group> queue;
    for (CharacterModel* monster : _spawnableMonsters) queue.push_back({monster});
    int extended = 0;
    for (; !queue.empty(); queue.pop_front()) {
        if (maxExtensions && extended > *maxExtensions) return false;
        // Moved out because the queue grows below; the emptied entry is removed at the end of the
        // round.
        const Group group = std::move(queue.front());
        const int total =
            std::transform_reduce(group.begin(), group.end(), 0, std::plus(),
                                  [](const CharacterModel* monster) { return monster->difficultyRating; });
        // Groups that aren't extended don't count towards the limit.
        if (!visit(group, total) || std::ssize(group) >= count.max) continue;
        for (CharacterModel* next : _spawnableMonsters) {
            if (!MayFollow(*group.back(), *next)) continue;
            queue.push_back(group);
            queue.back().push_back(next);
        }
        ++extended;
    }
    return true;
}

}  // namespace game
