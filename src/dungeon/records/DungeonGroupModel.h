#pragma once

#include "dungeon/records/DungeonModel.h"
#include "shell/util/objects/ModelCatalog.h"

namespace game {

ENUM(eGameAct, Act0 = 0, Act1, Act2, Act3, Act4, Act5)

/// The dungeons of an act or an event, in the order in which they are unlocked.
class DungeonGroupModel : public BaseDataModel {
    DESCRIBE(DungeonGroupModel, BaseDataModel)
public:
    std::string groupName = "New Dungeon Group";
    std::string displayName;
    std::vector<Ref<DungeonModel>> dungeons;
    bool hideInDungeonList = false;
    bool isTutorial = false;
    bool isEventGroup = false;
    int sortOrder = 0;
    /// Must be completed before this group is unlocked.
    Ref<DungeonGroupModel> prerequisite;
    eGameAct act = eGameAct::Act0;
    ResourcesReference backgroundRef;

    const std::string& GetName() const override { return groupName; }
    /// Shown in place of the display name until the program ends; "" shows the display name again.
    void SetEventOverrideName(std::string name) { _eventOverrideName = std::move(name); }
    const std::string& DisplayName() const { return _eventOverrideName.empty() ? displayName : _eventOverrideName; }
    /// "" if the act has no name.
    std::string ActName() const;
    const std::string& BackgroundTexturePath() const { return backgroundRef.fileName; }
    /// Null if the group is empty.
    DungeonModel* LastDungeon() const { return dungeons.empty() ? nullptr : dungeons.back().Get(); }

    /// Both answer for the current character.
    bool IsCompleted() const;
    bool IsUnlocked() const;

    Table GetServerData() const override;

    /// Opens the dungeon selector, unless the group is a single safe zone.
    static void SelectDungeonGroup(DungeonGroupModel* group);

protected:
    std::vector<std::string_view> ServerDataFields() const override { return {"displayName"}; }

private:
    std::string _eventOverrideName;
};

class DungeonGroupCatalog : public ModelCatalog<DungeonGroupModel> {
public:
    DungeonGroupCatalog() : ModelCatalog("DungeonGroups") {}
    static DungeonGroupCatalog& Instance();

    // Null if there is no match.
    static DungeonModel* GetDungeonModel(std::string_view groupName, std::string_view dungeonName);
    static DungeonModel* GetDungeonModel(int32_t dungeonGroupId, int32_t dungeonId);
    /// Searches all groups.
    static DungeonModel* GetDungeonModelSlow(int32_t dungeonId);
};

}  // namespace game
