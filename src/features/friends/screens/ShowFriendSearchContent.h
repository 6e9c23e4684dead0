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

/// The pages for finding friends: the search with recommended players, and the received applications.
class ShowFriendSearchContent : public Component {
    DESCRIBE(ShowFriendSearchContent, Component)
public:
    Ref<TextInput> InputLabel;
    /// Shows whether the list contains recommendations or search results.
    Ref<TextWidget> SearchTipLabel;
    Ref<SceneObject> FriendSearchView;
    Ref<SceneObject> FriendRequieView;
    Ref<FriendRecommendDynamicScroll> RecommendDynamicScroll;
    Ref<FriendApplyItemDynamicScroll> ApplyDynamicScroll;
    Ref<SceneObject> NoApplyHint;

    // Show both pages or one of them, and fetch the data for both.
    void OnOpenContent() { ShowPages(true, true); }
    void OnFriendSearchContent() { ShowPages(true, false); }
    void OnFriendRequireContent() { ShowPages(false, true); }
    void OnLeaveContent();

    /// Searches for a name, or for a uid with the prefix "#".
    void OnSearchBtnClick();

private:
    void ShowPages(bool showSearch, bool showApplications);
    void OnRecommendListener(const std::string& path, INodeData& node);
    void OnApplyListener(const std::string& path, INodeData& node);
    void OnFound(const Value& result);
};

/// "FriendSearchView": shows both pages in a separate screen. Nothing opens it, since "FriendHud" has the same pages.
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
