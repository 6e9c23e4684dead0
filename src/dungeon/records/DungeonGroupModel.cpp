/*
 * Works out whether a group of dungeons is open or finished for the current character, exports the
 * group for the server, opens its selector and finds single dungeons. No progress is stored here:
 * a group asks its dungeons whether it is completed, and unlocking asks the prerequisite group, so
 * both answers follow the character's record at once. The catalogue's lookups share one helper,
 * which skips null references and returns the first match in list order.
 */
#include "dungeon/records/DungeonGroupModel.h"

#include "dungeon/screens/DungeonSelectorUI.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/text/GlobalStringData.h"

namespace game {

DESCRIBE_MEMBERS(DungeonGroupModel, groupName, displayName, dungeons, hideInDungeonList, isTutorial, isEventGroup,
                 sortOrder, prerequisite, act, backgroundRef)

std::string DungeonGroupModel::ActName() const {
    const std::vector<std::string>& names = GlobalStringData::Instance().actNames;
    const auto index = static_cast<size_t>(act);
    // A negative act would become a huge unsigned number, so this one comparison covers both ends.
    // With three names, act 2 has one and act 3 gives "".
    return index < names.size() ? names[index] : "";
}

bool DungeonGroupModel::IsCompleted() const {
    // A null reference counts as completed so that it can't block the groups that require this
    // one. A group without dungeons is completed even when nobody plays.
    return std::ranges::all_of(dungeons,
                               [](const Ref<DungeonModel>& dungeon) { return !dungeon || dungeon->IsCompleted(); });
}

bool DungeonGroupModel::IsUnlocked() const {
    return !prerequisite || prerequisite->IsCompleted();
}

Table DungeonGroupModel::GetServerData() const {
    Table data = BaseDataModel::GetServerData();
    List exported;
    for (const Ref<DungeonModel>& dungeon : dungeons) {
        // This throws if a dungeon lacks a loot list, so a single incomplete dungeon stops the
        // export of the whole group.
        if (dungeon) exported.Add(dungeon->GetServerData());
    }
    data.Set("dungeons", exported);
    return data;
}

void DungeonGroupModel::SelectDungeonGroup(DungeonGroupModel* group) {
    if (!group) return;
    const std::vector<Ref<DungeonModel>>& dungeons = group->dungeons;
    if (dungeons.size() == 1 && dungeons.front() && dungeons.front()->isSafeZone) return;
    auto* ui = UIHierarchyHelper::Instance();
    SceneObject* screen = ui ? ui->LoadAndPlace(DungeonSelectorUI::TemplatePath, eUIType::None) : nullptr;
    auto* selector = screen ? screen->Get<DungeonSelectorUI>() : nullptr;
    if (selector) selector->SetDungeon(group, nullptr);
}

DungeonGroupCatalog& DungeonGroupCatalog::Instance() {
    static Global<DungeonGroupCatalog> catalog;
    return *catalog;
}

template <class Matches>
static DungeonModel* FindDungeon(const DungeonGroupModel& group, const Matches& matches) {
    for (const Ref<DungeonModel>& dungeon : group.dungeons) {
        if (dungeon && matches(*dungeon)) return dungeon.Get();
    }
    return nullptr;
}

DungeonModel* DungeonGroupCatalog::GetDungeonModel(std::string_view groupName, std::string_view dungeonName) {
    // Two groups may share a name.
    for (const Ref<DungeonGroupModel>& group : Instance().GetAllModels()) {
        // The group is matched by groupName but the dungeon by displayName. The search goes on
        // after a matching group that lacks the dungeon.
        if (group->groupName != groupName) continue;
        const auto isNamed = [&](const DungeonModel& dungeon) { return dungeon.displayName == dungeonName; };
        if (DungeonModel* dungeon = FindDungeon(*group, isNamed)) return dungeon;
    }
    return nullptr;
}

DungeonModel* DungeonGroupCatalog::GetDungeonModel(int32_t dungeonGroupId, int32_t dungeonId) {
    const DungeonGroupModel* group = Instance().GetModel(dungeonGroupId);
    if (!group) return nullptr;
    // The dungeon must be in the given group; its id alone isn't enough, unlike in
    // GetDungeonModelSlow.
    return FindDungeon(*group, [&](const DungeonModel& dungeon) { return dungeon.GetId() == dungeonId; });
}

DungeonModel* DungeonGroupCatalog::GetDungeonModelSlow(int32_t dungeonId) {
    for (const Ref<DungeonGroupModel>& group : Instance().GetAllModels()) {
        const auto hasId = [&](const DungeonModel& dungeon) { return dungeon.GetId() == dungeonId; };
        if (DungeonModel* dungeon = FindDungeon(*group, hasId)) return dungeon;
    }
    return nullptr;
}

}  // namespace game
