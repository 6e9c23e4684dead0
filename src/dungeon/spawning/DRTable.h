#pragma once

#include "dungeon/spawning/ISpawningLogic.h"
#include "dungeon/spawning/SpawnCombination.h"

#include <functional>
#include <optional>

namespace game {

class MonsterSetModel;

/// Base of the spawning logics that choose a group of monsters by their difficulty ratings (DR). They collect all
/// matching groups in a table and choose one at random. Its strongest monster is spawned first. A monster may be in a
/// group more than once.
class DRTable : public ISpawningLogic {
public:
    struct Range {
        int min = 0;
        int max = 0;
        bool Contains(int value) const { return min <= value && value <= max; }
    };

    /// Keeps the present group if the table is empty.
    void CreateCombination() override;
    /// Null before CreateCombination, and after the last monster.
    CharacterModel* GetModelToSpawn() override;
    const SpawnCombination* GetCombination() const override;
    void SetCombination(const SpawnCombination& combination) override { _selectedCombination = combination; }
    std::vector<std::vector<CharacterModel*>> GetCombinationsAvailable() const override { return _combinationTable; }

    /// The actual ranges of the groups in the table. For an empty table, the minimum is above the maximum.
    struct Ranges {
        Range count;
        Range singleDR;
    };
    Ranges GetData() const;

protected:
    using Group = std::vector<CharacterModel*>;

    DRTable(Range count, Range singleDR) : count(count), singleDR(singleDR) {}

    /// Selects the set's allowed monsters, the weakest first. Logs an error if the set is null.
    void SelectValidMonsters(const MonsterSetModel* set, const std::function<bool(const CharacterModel&)>& isValid);
    /// Visits each combination of monsters up to the maximum count once, small ones first. The visitor returns whether
    /// to extend the group by further monsters. Returns false if the search was stopped because more than maxExtensions
    /// groups were extended.
    bool VisitGroups(const std::function<bool(const Group&, int totalDR)>& visit,
                     std::optional<int> maxExtensions = {}) const;
    /// Adds a group that was visited.
    void AddToTable(const Group& group) { _combinationTable.emplace_back(group.rbegin(), group.rend()); }

    const Range count;
    const Range singleDR;
    std::vector<CharacterModel*> _spawnableMonsters;
    std::vector<Group> _combinationTable;
    std::optional<SpawnCombination> _selectedCombination;

private:
    int32_t _currentModelIndex = 0;
};

}  // namespace game
