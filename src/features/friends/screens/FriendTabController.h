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

/// The tabs that show a list of contacts; None on the search and application pages. Not numbered like eFriendType.
enum class eFriendTabType { None, MyFriend, RecentlyContact, BlackList };

/// The friend screen's tabs, and the title with the counts of the selected one.
class FriendTabController : public Component {
    DESCRIBE(FriendTabController, Component)
public:
    Ref<TextWidget> TitleLabel;
    /// Those of the three lists, in the order of eFriendTabType.
    std::vector<Ref<Toggle>> ListTabs;
    Ref<SceneObject> ListView;
    Ref<ShowFriendSearchContent> SearchContent;

    /// Runs after each change to a list.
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
