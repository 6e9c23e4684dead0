#pragma once

#include "dungeon/spawning/DRTable.h"

namespace game {

/// Chooses among the groups of monsters whose total difficulty rating is nearest to a target.
class DRSpawning : public DRTable {
public:
    struct DRSpawningData {
        const MonsterSetModel* monsterSetModel = nullptr;
        int DR = 0;
        Range count;
        /// The range for a single monster.
        Range singleDR;
    };
    explicit DRSpawning(const DRSpawningData& data);

    /// The total of the groups in the table; 0 if there are none.
    int GetBestDR() const { return _currentDR; }

private:
    int _currentDR = 0;
};

/// Chooses among the groups of monsters whose total difficulty rating lies in a range.
class DRRangeSpawning : public DRTable {
public:
    struct DRRangeSpawningData {
        const MonsterSetModel* monsterSet = nullptr;
        Range totalDR;
        Range count;
        /// The range for a single monster.
        Range singleDR;
    };
    explicit DRRangeSpawning(const DRRangeSpawningData& data);

    /// Drops the present group if the table is empty.
    void CreateCombination() override;
    /// The lowest and highest total in the table. Without groups, the lowest is above the highest.
    Range GetBestDRRange() const { return _currentDR; }

private:
    Range _currentDR;
};

}  // namespace game
