/*
 * Runs the search and application pages and fills their lists. Opening a page registers listeners
 * for the recommendations and the applications, and leaving removes them again. Recommendations
 * and search results share one scroll, which shows whichever arrived last, with SearchTipLabel
 * changed to match. FriendSearchController places the same content on a screen of its own and ties
 * opening and leaving to the screen stack.
 */
#include "features/friends/screens/ShowFriendSearchContent.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/friends/FriendManager.h"
#include "features/friends/screens/FriendItems.h"
#include "gamedata/Messages.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/login/LoginManager.h"
#include "service/login/User.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ShowFriendSearchContent, InputLabel, SearchTipLabel, FriendSearchView, FriendRequieView,
                 RecommendDynamicScroll, ApplyDynamicScroll, NoApplyHint, OnSearchBtnClick)
DESCRIBE_MEMBERS(FriendSearchController, Content, OnMyFriendBtnClick)

static constexpr int32_t kNotFoundMsgId = 902245;
static constexpr int32_t kSelfSearchMsgId = 902246;

static bool NamesLocalPlayer(const std::string& text) {
    const auto& user = Lumox::LoginManager::Instance().LocalUser();
    if (!user) return false;
    // For a user with the id 123, "#123" matches. A text of this form is only compared as a uid,
    // whereas a lone "#" is compared as a name.
    if (text.size() >= 2 && text.starts_with('#')) return ParseInt64(text.substr(1)) == user->Id.Value();
    return text == user->Name;
}

void ShowFriendSearchContent::ShowPages(bool showSearch, bool showApplications) {
    // Switching from one page to the other comes here without leaving first. Removing the old
    // listeners avoids registering them twice. The call also hides the object, so it must come
    // before SetActive(true).
    OnLeaveContent();
    GetSceneObject().SetActive(true);
    FriendSearchView->SetActive(showSearch);
    FriendRequieView->SetActive(showApplications);
    FriendManager::Instance().GetApplyList();
    auto& tree = GameDataLumoxManager::Instance();
    // Both listeners are registered whichever page is visible, so the list of the hidden page is
    // kept up to date too.
    tree.RegisterListener(FriendManager::RecommendListId, {this, &ShowFriendSearchContent::OnRecommendListener});
    tree.RegisterListener(FriendManager::ApplyListId, {this, &ShowFriendSearchContent::OnApplyListener});
}

void ShowFriendSearchContent::OnLeaveContent() {
    GetSceneObject().SetActive(false);
    auto& tree = GameDataLumoxManager::Instance();
    // The friend tabs call this on each change to a list, even if no page was open before. Hence
    // only existing listeners are removed.
    if (tree.HasListener(FriendManager::RecommendListId))
        tree.UnRegisterListener(FriendManager::RecommendListId, {this, &ShowFriendSearchContent::OnRecommendListener});
    if (tree.HasListener(FriendManager::ApplyListId))
        tree.UnRegisterListener(FriendManager::ApplyListId, {this, &ShowFriendSearchContent::OnApplyListener});
}

void ShowFriendSearchContent::OnRecommendListener(const std::string&, INodeData&) {
    SearchTipLabel->SetText(Localizer::GetString("ID_RECOMMEND_RESULT"));
    // A change of the recommendations while search results are visible replaces them.
    RecommendDynamicScroll->SetDataItems(FriendManager::Instance().Recommends->List);
}

void ShowFriendSearchContent::OnApplyListener(const std::string&, INodeData&) {
    const auto& applications = FriendManager::Instance().Applys->List;
    ApplyDynamicScroll->SetDataItems(applications);
    NoApplyHint->SetActive(applications.empty());
}

void ShowFriendSearchContent::OnSearchBtnClick() {
    const std::string& text = InputLabel->GetValue();
    // Input that can't lead to a result is turned down here with its own message, before a request
    // is sent. The search for oneself is the last of these checks.
    if (text.empty()) return MenuManager::Warning("ID_INPUT_EMPTY");
    if (text.find(' ') != text.npos) return MenuManager::Warning("ID_INPUT_CONTAINS_SPACE");
    if (text.find('\n') != text.npos) return MenuManager::Warning("ID_INPUT_CONTAINS_NEWLINE");
    if (NamesLocalPlayer(text)) return ShowMessage(kSelfSearchMsgId);
    FriendManager::Instance().Search(text, {this, &ShowFriendSearchContent::OnFound});
}

void ShowFriendSearchContent::OnFound(const Value& result) {
    if (!result || result.As<Table>()->Size() == 0) return ShowMessage(kNotFoundMsgId);
    const Value& entries = Dot::Find(FriendManager::SearchListId, result);
    if (!entries) return;
    // The results are parsed into a temporary list and don't touch the stored recommendations,
    // which can therefore be shown again later.
    SearchList found;
    found.OnUpdate(entries);
    RecommendDynamicScroll->SetDataItems(found.List);
    SearchTipLabel->SetText(Localizer::GetString("ID_SEARCH_RESULT"));
}

Task FriendSearchController::OnAddToStack() {
    // Opened before the base class is awaited, so the pages are already set up while the rest of
    // the opening runs.
    Content->OnOpenContent();
    co_await Super::OnAddToStack();
}

Task FriendSearchController::OnRemoveFromStack() {
    // The listeners point to Content, so they have to be removed before the screen is destroyed.
    Content->OnLeaveContent();
    DestroySelf();
    co_return;
}

void FriendSearchController::OnMyFriendBtnClick() {
    Close();
    GlobalMenuManager::Instance()->Open("FriendHud");
}

}  // namespace game
