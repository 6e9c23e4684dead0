#pragma once

#include "dungeon/spawning/ISpawningLogic.h"
#include "dungeon/spawning/SpawnCombination.h"

#include <functional>
#include <optional>

namespace game {

class MonsterSetModel;

/// Base of the logics that choose a group of monsters by their difficulty ratings (DR). They put all groups that fit
/// into a table and draw one of them, which spawns its strongest monster first. A monster may be in a group more than
/// once.
class DRTable : public ISpawningLogic {
public:
    struct Range {
        int min = 0;
        int max = 0;
        bool Contains(int value) const { return min <= value && value <= max; }
    };

    void CreateCombination() override;
    /// Null before CreateCombination, and behind the last monster.
    CharacterModel* GetModelToSpawn() override;
    const SpawnCombination* GetCombination() const override;
    void SetCombination(const SpawnCombination& combination) override { _selectedCombination = combination; }
    std::vector<std::vector<CharacterModel*>> GetCombinationsAvailable() const override { return _combinationTable; }

    /// What the groups of the table really have. Of an empty table, the limits the wrong way round.
    struct Ranges {
        Range count;
        Range singleDR;
    };
    Ranges GetData() const;

protected:
    using Group = std::vector<CharacterModel*>;

    DRTable(Range count, Range singleDR) : count(count), singleDR(singleDR) {}

    /// The set's monsters that may appear, the weakest first. Without a set there are none, and an error.
    void SelectValidMonsters(const MonsterSetModel* set, const std::function<bool(const CharacterModel&)>& isValid);
    /// Visits each mix of monsters up to the greatest count once, the small ones first. The visitor says whether larger
    /// groups may grow from this one. False if the search was given up, when more than maxExtensions groups had grown.
    bool VisitGroups(const std::function<bool(const Group&, int totalDR)>& visit,
                     std::optional<int> maxExtensions = {}) const;
    /// Adds a group that was visited.
    void AddToTable(const Group& group) { _combinationTable.emplace_back(group.rbegin(), group.rend()); }

    const Range count;
    const Range singleDR;
    std::vector<CharacterModel*> _spawnableMonsters;
    std::vector<Group> _combinationTable;

private:
    std::optional<SpawnCombination> _selectedCombination;
    int32_t _currentModelIndex = 0;
};

}  // namespace game
