#pragma once

#include "ui/common/controls/ReadableUIList.h"

#include <optional>

namespace engine {
class Label;
}

namespace game {

class DynamicUISprite;

/// A world in the paged server list. Its record has "WID", "WName" and "State". If "HasChar" is 1, it also has the
/// character's "Icon", "UName", "Level" and "Vip".
class UIServerListItem : public ReadableUIListItem {
    DESCRIBE(UIServerListItem, ReadableUIListItem)
public:
    Ref<SceneObject> m_Normal;
    Ref<Label> m_WName_N;
    Ref<Label> m_WID_N;
    Ref<Label> m_State_N;

    Ref<SceneObject> m_Portrait;
    Ref<Label> m_WName_P;
    Ref<Label> m_WID_P;
    Ref<Label> m_State_P;
    Ref<Label> m_UName;
    Ref<Label> m_Level;
    Ref<Label> m_Vip;
    Ref<DynamicUISprite> m_Icon;

    /// Empty if the hero is unknown.
    static std::optional<std::string> GetCharIcon(int32_t infoId);

    void InitData() override;
    void OnClick() override;
};

class UIServerList : public ReadableUIList {
    DESCRIBE(UIServerList, ReadableUIList)
public:
    Ref<SceneObject> ServerTemplate_Portraint;
    Ref<SceneObject> ServerTemplate_Server;
    Ref<Label> m_Title;

    void ShowServers(const List& servers, bool isPortraitForm);
};

/// A region in the paged server list. Its record has "RName" and "Servers".
class UIRegionListItem : public ReadableUIListItem {
    DESCRIBE(UIRegionListItem, ReadableUIListItem)
public:
    Ref<Label> m_WName;
    Ref<SceneObject> m_HightLight;

    void HighLight(bool state);
    void InitData() override;
    void OnClick() override;
};

/// The older version of the server list. Its owner fills it with tables.
class UIRegionList : public ReadableUIList {
    DESCRIBE(UIRegionList, ReadableUIList)
public:
    Ref<UIServerList> m_UIServerList;
    /// True if the first region contains the worlds where the player has a character.
    bool HasChar = false;

    void SelectedByIndex(int index);
    void SelectedItem(UIRegionListItem& item);

private:
    Ref<UIRegionListItem> m_SelectItem;
};

}  // namespace game
