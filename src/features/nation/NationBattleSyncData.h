#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"
#include "features/alliance/data/Nodes.h"

#include <array>

namespace game {

/// A fighter that has won a fight continues to march in the state BattleOver.
ENUM(eBattleCellState, Walk, Battling, BattleOver)
ENUM(eBattleDirection, UpAttack, UpDefend, MiddleAttack, MiddleDefend, DownAttack, DownDefend)

/// A fighter on a path of the battle map. Times are in server seconds.
struct BattleCellData {
    int64_t uid = 0;
    std::string model;
    int64_t startTime = 0;
    /// The duration of the fight, during which the fighter doesn't march.
    int64_t battleTime = 0;
    eBattleCellState state = eBattleCellState::Walk;
    eBattleDirection direction = eBattleDirection::UpAttack;
    /// The objects that the battle map shows for the fighter. Either may be null.
    Ref<SceneObject> modelTrans;
    Ref<SceneObject> battleFlagTrans;

    /// The time that the fighter has marched, in seconds; never negative.
    double moveTime() const { return std::max(GetElapsedTime(), 0.0); }
    /// For the log.
    std::string ToString() const;
    bool IsAttacker() const { return int(direction) % 2 == 0; }
    /// 0 is the upper path, 1 the middle one, 2 the lower one.
    size_t GetPath() const { return size_t(direction) / 2; }

    /// Like moveTime, but negative if the fighter starts later.
    double GetElapsedTime() const;
};

/// The open battle field. Replies and pushed messages only update the fighters that they contain.
struct NationBattleSyncData : UniformNode {
    int32_t HP = 0;
    /// Below 1 if unknown.
    int32_t MaxHP = 0;

    const SharedRows<BattleCellData>& GetCells(eBattleDirection direction) const { return cells[size_t(direction)]; }
    /// The fighters that were updated since the last call.
    SharedRows<BattleCellData> TakeChangedCells() { return std::exchange(changed, {}); }
    /// Also destroys the fighter's flag, but not its model, which marches on to the end of the path.
    void Remove(const std::shared_ptr<BattleCellData>& cell);

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }

private:
    void ParseCellData(eBattleDirection direction, int64_t uid, const Value& entry);

    std::array<SharedRows<BattleCellData>, 6> cells;
    SharedRows<BattleCellData> changed;
};

/// A path of the battle map. Attackers march from the first point to the last, defenders in the opposite direction.
class PathEntry {
public:
    /// In units per second.
    float moveSpeed = 0;

    PathEntry() = default;
    PathEntry(std::vector<Vec3> points, float secondsForAll);

    /// Empty at the end of the path and beyond.
    std::optional<Vec3> GetPosition(double secondsMarched, bool isAttacker) const;
    Vec3 GetEnd(bool isAttacker) const { return isAttacker ? points.back() : points.front(); }

private:
    std::vector<Vec3> points{Vec3(0)};
};

}  // namespace game
