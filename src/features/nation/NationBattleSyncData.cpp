/*
 * Keeps the fighters of the open battle field in six lists, one for each path and side, and
 * computes positions on a path. OnUpdate passes each entry of a message to ParseCellData, which
 * adds, updates or removes a fighter and notes changes until TakeChangedCells collects them.
 */
#include "features/nation/NationBattleSyncData.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "features/alliance/data/Reading.h"

namespace game {

using namespace QZ;

double BattleCellData::GetElapsedTime() const {
    // With a start at 100, a fight of 10 and the time 130, a fighter in BattleOver has marched 20
    // seconds. In the other states nothing is subtracted.
    const double fighting = state == eBattleCellState::BattleOver ? double(battleTime) : 0;
    return Time::Now() - double(startTime) - fighting;
}

std::string BattleCellData::ToString() const {
    return Debug::Format("(uid:{0},state:{1},startMoveTime:{2},dir:{3})", uid, state, moveTime(), direction);
}

void NationBattleSyncData::OnUpdate(const Value& obj) {
    // In the order of eBattleDirection.
    static constexpr std::array kSides = {"path.attack.u", "path.defend.u", "path.attack.m",
                                          "path.defend.m", "path.attack.d", "path.defend.d"};
    ReadField(obj, "t_info.h", HP);
    ReadField(obj, "t_info.mh", MaxHP);
    for (size_t side = 0; side < kSides.size(); ++side) {
        ForEachEntry(Dot::Find(kSides[side], obj), [&](const std::string& key, const Value& entry) {
            // Keys that aren't numbers are skipped.
            if (const auto uid = ParseInt64(key)) ParseCellData(eBattleDirection(side), *uid, entry);
        });
    }
}

void NationBattleSyncData::ParseCellData(eBattleDirection direction, int64_t uid, const Value& entry) {
    auto& side = cells[size_t(direction)];
    auto cell = FindRow(side, &BattleCellData::uid, uid);
    // An entry without a value means that the fighter has left.
    if (!entry) {
        if (cell) Remove(cell);
        return;
    }
    if (!cell) cell = side.emplace_back(std::make_shared<BattleCellData>());
    cell->uid = uid;
    cell->direction = direction;
    // The present state is the default, so an entry without "s" keeps it.
    cell->state = Dot::Enum("s", entry, cell->state);
    ReadField(entry, "m", cell->model);
    ReadField(entry, "st", cell->startTime);
    ReadField(entry, "ft", cell->battleTime);
    if (cell->model.empty()) cell->model = "P004-Variant";
    if (cell->GetElapsedTime() < -1)
        Debug::LogError("moveTime <0 now:{0} st:{1} for cell:{2}", Time::Now(), cell->startTime, cell->ToString());
    // A fighter updated several times is listed once.
    if (std::ranges::count(changed, cell) == 0) changed.push_back(cell);
}

void NationBattleSyncData::Remove(const std::shared_ptr<BattleCellData>& cell) {
    Destroy(cell->battleFlagTrans.Get());
    std::erase(changed, cell);
    std::erase(cells[size_t(cell->direction)], cell);
}

PathEntry::PathEntry(std::vector<Vec3> pathPoints, float secondsForAll) {
    // Otherwise the single default point stays, so GetEnd always has a point to return.
    if (!pathPoints.empty()) points = std::move(pathPoints);
    for (size_t i = 1; i < points.size(); ++i) moveSpeed += glm::distance(points[i - 1], points[i]);
    // Segments of 3 and 5 units in 4 seconds give a speed of 2. Times below one second count as
    // one.
    moveSpeed /= std::max(secondsForAll, 1.0f);
}

std::optional<Vec3> PathEntry::GetPosition(double secondsMarched, bool isAttacker) const {
    const auto point = [&](size_t i) { return points[isAttacker ? i : points.size() - 1 - i]; };
    double left = moveSpeed * secondsMarched;
    for (size_t i = 1; i < points.size(); ++i) {
        const float length = glm::distance(point(i - 1), point(i));
        // After 2.5 seconds at speed 2, 5 units are covered: 3 use up the first segment, and the
        // other 2 lead 40% into a second one of length 5.
        if (left < length) return point(i - 1) + (point(i) - point(i - 1)) * float(left / length);
        left -= length;
    }
    return std::nullopt;
}

}  // namespace game
