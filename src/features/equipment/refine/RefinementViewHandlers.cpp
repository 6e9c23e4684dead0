/*
 * Derives locks, lock costs and crystal counts from stored data and stores the results for other
 * widgets. Each handler finds its inputs and its output by position in dataIDList, so the order of
 * the paths matters. Updates of a handler's own output path are skipped, because reacting to them
 * would store the result again.
 */
#include "features/equipment/refine/RefinementViewHandlers.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/refine/UIForgeController.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(RefinementViewLocksDataHandler, marks, OnLockClick)
DESCRIBE_MEMBERS(RefinementViewLocksCostDataLookup)
DESCRIBE_MEMBERS(RefinementViewSelectedCrystalsBalanceHandler)
DESCRIBE_MEMBERS(RefinementViewRefineButtonHandler)

void RefinementViewLocksDataHandler::OnStarted() {
    Super::OnStarted();
    Blacksmith::Store(DefaultDataID(), MakeUnlocked());
}

void RefinementViewLocksDataHandler::OnLockClick(int index) {
    List flags = MakeUnlocked();
    const auto current = GetDefaultLookupData<List>();
    // The comparison flips only the flag at `index` and keeps the others. If flag 2 is set, a
    // click on 2 clears it and a click on 0 adds a second lock.
    for (int i = 0; i < int(flags.Size()); ++i) flags.Set(i, Dot::Bool("", current[i], false) != (i == index));
    Blacksmith::Store(DefaultDataID(), flags);
}

void RefinementViewLocksDataHandler::OnLookupUpdate(const std::string& dataID, const Value&) {
    if (dataIDList.size() < 2 || dataID == dataIDList[1]) return;
    const auto flags = GetDefaultLookupData<List>();
    List locked;
    for (int i = 0; i < int(flags.Size()); ++i) {
        const bool isLocked = Dot::Bool("", flags[i], false);
        if (isLocked) locked.Add(i);
        if (i < std::ssize(marks)) marks[i]->SetActive(isLocked);
    }
    // With flags 0 and 3 set, this stores [0, 3]. It must precede UpdateMaterial, which takes the
    // number of locks from the stored list.
    Blacksmith::Store(dataIDList[1], locked);
    if (auto* forge = GetSceneObject().Get<UIForgeController>()) forge->UpdateMaterial();
}

void RefinementViewLocksCostDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    Super::OnLookupUpdate(dataID, value);
    if (dataID == DefaultDataID()) return;
    int64_t locks = 0;
    // The flags begin at the third path. Two locks at a cost of 15 give 30.
    for (size_t i = 2; i < dataIDList.size(); ++i) locks += GetBoundData<bool>(i) ? 1 : 0;
    Blacksmith::Store(DefaultDataID(), locks * GetBoundData<int32_t>(1));
}

void RefinementViewSelectedCrystalsBalanceHandler::OnLookupUpdate(const std::string& dataID, const Value&) {
    if (dataIDList.size() < 4 || dataID == dataIDList[3]) return;
    const auto crystal = GetBoundData<std::string>(1);
    // Null tells "nothing selected" apart from a count of 0.
    if (crystal.empty() || GetDefaultLookupData<std::string>().empty())
        return Blacksmith::Store(dataIDList[3], nullptr);
    int64_t count = 0;
    for (const auto& [id, item] : GetBoundData<Table>(2)) {
        if (Dot::String("economy_id", item, "") == crystal) count += Dot::Integer("num", item, 0);
    }
    Blacksmith::Store(dataIDList[3], count);
}

}  // namespace game
