/*
 * Holds the cron rules in a list and lets each check its time once per period of the base class.
 * Names stay unique because adding looks the name up first.
 */
#include "shell/refresh/CronRefreshManager.h"

#include "core/runtime/Debug.h"

#include <algorithm>

namespace game {

void CronRefreshManager::AddCronRefreshExcuter(CronRefreshExcuter excuter) {
    if (GetCronRefreshExcuter(excuter.Name())) {
        QZ::Debug::LogError("CronReFreshExcuter Multiple for Name = {0}", excuter.Name());
    } else {
        excuters.push_back(std::move(excuter));
    }
}

void CronRefreshManager::RemoveCronRefreshExcuter(std::string_view name) {
    std::erase_if(excuters, [&](const CronRefreshExcuter& excuter) { return excuter.Name() == name; });
}

// The pointer leads into the vector, so adding or removing a rule can invalidate it.
const CronRefreshExcuter* CronRefreshManager::GetCronRefreshExcuter(std::string_view name) const {
    const auto found = std::ranges::find(excuters, name, &CronRefreshExcuter::Name);
    return found == excuters.end() ? nullptr : &*found;
}

// This drops the rules too, so they have to be added after it.
void CronRefreshManager::InitRefresher() {
    RefreshManager::InitRefresher();
    excuters.clear();
}

void CronRefreshManager::Process() {
    for (CronRefreshExcuter& excuter : excuters) excuter.Process();
}

}  // namespace game
