#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/Component.h"
#include "features/friends/data/FriendData.h"

namespace engine {
class TextWidget;
class Toggle;
}  // namespace engine

namespace game {

class ShowFriendSearchContent;

/// The tabs with a list of contacts. None means the search or application page. The numbers differ from those of
/// eFriendType.
enum class eFriendTabType { None, MyFriend, RecentlyContact, BlackList };

/// The tabs of the friends screen, and a title with the number of players in the selected list.
class FriendTabController : public Component {
    DESCRIBE(FriendTabController, Component)
public:
    Ref<TextWidget> TitleLabel;
    /// The tabs of the three lists, in the order of eFriendTabType.
    std::vector<Ref<Toggle>> ListTabs;
    Ref<SceneObject> ListView;
    Ref<ShowFriendSearchContent> SearchContent;

    /// Called after each change of the list.
    QZ::Action<> SelectFriendAction;

    eFriendTabType Type() const { return type; }
    void Open(eFriendType list);
    void UpdateTitle();

    void OnMyFriendTabClick() { ShowList(eFriendTabType::MyFriend); }
    void OnRecentlyContactTabClick() { ShowList(eFriendTabType::RecentlyContact); }
    void OnBlacklistTabClick() { ShowList(eFriendTabType::BlackList); }
    void OnSearchFriendClick();
    void OnFriendRequireClick();

private:
    void ShowList(eFriendTabType tab);
    void LeaveList();

    eFriendTabType type = eFriendTabType::None;
};

}  // namespace game
