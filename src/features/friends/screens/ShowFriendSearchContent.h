#pragma once

#include "ui/framework/stack/UIController.h"

namespace engine {
class TextInput;
class TextWidget;
}  // namespace engine

namespace game {

class FriendApplyItemDynamicScroll;
class FriendRecommendDynamicScroll;
class INodeData;

/// The two pages for making friends: the search with its recommendations, and the applications of others.
class ShowFriendSearchContent : public Component {
    DESCRIBE(ShowFriendSearchContent, Component)
public:
    Ref<TextInput> InputLabel;
    /// Says whether the list holds recommendations or results.
    Ref<TextWidget> SearchTipLabel;
    Ref<SceneObject> FriendSearchView;
    Ref<SceneObject> FriendRequieView;
    Ref<FriendRecommendDynamicScroll> RecommendDynamicScroll;
    Ref<FriendApplyItemDynamicScroll> ApplyDynamicScroll;
    Ref<SceneObject> NoApplyHint;

    // Each fetches both lists and follows them until the content is left.
    void OnOpenContent() { ShowPages(true, true); }
    void OnFriendSearchContent() { ShowPages(true, false); }
    void OnFriendRequireContent() { ShowPages(false, true); }
    void OnLeaveContent();

    /// Searches for a name, or for "#" and a uid.
    void OnSearchBtnClick();

private:
    void ShowPages(bool showSearch, bool showApplications);
    void OnRecommendListener(const std::string& path, INodeData& node);
    void OnApplyListener(const std::string& path, INodeData& node);
    void OnFound(const Value& result);
};

/// Both pages as a screen of their own.
class FriendSearchController : public UIController {
    DESCRIBE(FriendSearchController, UIController)
public:
    Ref<ShowFriendSearchContent> Content;

    void OnMyFriendBtnClick();

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
