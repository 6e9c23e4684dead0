#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"
#include "features/alliance/data/Nodes.h"

#include <array>

namespace game {

/// After a fight that it has won, a fighter marches on as BattleOver.
ENUM(eBattleCellState, Walk, Battling, BattleOver)
ENUM(eBattleDirection, UpAttack, UpDefend, MiddleAttack, MiddleDefend, DownAttack, DownDefend)

/// A fighter. Times are server seconds.
struct BattleCellData {
    int64_t uid = 0;
    std::string model;
    int64_t startTime = 0;
    /// How long it has been fighting instead of marching.
    int64_t battleTime = 0;
    eBattleCellState state = eBattleCellState::Walk;
    eBattleDirection direction = eBattleDirection::UpAttack;
    /// What the battle map shows of it; either may be null.
    Ref<SceneObject> modelTrans;
    Ref<SceneObject> battleFlagTrans;

    /// The seconds that it has marched; never negative.
    double moveTime() const;
    bool IsAttacker() const { return int(direction) % 2 == 0; }
    /// 0 is up, 1 the middle, 2 down.
    size_t GetPath() const { return size_t(direction) / 2; }
};

/// The open battle field. Replies and pushes change only the fighters that they name.
struct NationBattleSyncData : UniformNode {
    int32_t HP = 0;
    /// Below 1 while unknown.
    int32_t MaxHP = 0;

    const SharedRows<BattleCellData>& GetCells(eBattleDirection direction) const { return cells[size_t(direction)]; }
    /// The fighters that updates have named since the last call.
    SharedRows<BattleCellData> TakeChangedCells() { return std::exchange(changed, {}); }
    /// Its flag goes with it. A model marches on to the end of the path.
    void Remove(const std::shared_ptr<BattleCellData>& cell);

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }

private:
    void ParseCellData(eBattleDirection direction, int64_t uid, const Value& entry);

    std::array<SharedRows<BattleCellData>, 6> cells;
    SharedRows<BattleCellData> changed;
};

/// A path of the battle map. Attackers walk it from the first point to the last, defenders the other way.
class PathEntry {
public:
    /// Units a second.
    float moveSpeed = 0;

    PathEntry() = default;
    PathEntry(std::vector<Vec3> points, float secondsForAll);

    /// Nothing at the far end and beyond.
    std::optional<Vec3> GetPosition(double secondsMarched, bool isAttacker) const;
    Vec3 GetEnd(bool isAttacker) const { return isAttacker ? points.back() : points.front(); }

private:
    std::vector<Vec3> points{Vec3(0)};
};

}  // namespace game
