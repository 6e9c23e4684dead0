/*
 * Runs the store screen: it picks the tab named in the opening parameter, slides a highlight to
 * the selected tab, blocks the tabs of locked functions and shows the shopkeeper's model.
 * SetMenuData handles the parameter, and OnAddToStack the tweens, locks and model. The goods
 * belong to the page below, which is only asked to redraw them when the screen gets the focus.
 */
#include "features/shop/screens/UIStoreController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Task.h"
#include "engine/layout/LayoutBox.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/motion/Tween.h"
#include "features/shop/screens/UIStorePageController.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "ui/common/messages/Notices.h"

#include <string>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIStoreController, categoryTabs, LobbyTexture, FlowTween, mAniamtionTarget, m_TopButtonsCollider,
                 OnLimitButtonClick)

void UIStoreController::OnCreated() {
    Super::OnCreated();
    // Reads the tab index at the time of the call, so one handler serves all tabs.
    const auto highlight = [this] { ButtonFlow(*categoryTabs->TabLibPrefabs.at(categoryTabs->CurTabIndex()).TabObj); };
    categoryTabs->PressEventList.Add(this, highlight);
}

void UIStoreController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const auto* path = param.As<std::string>();
    // Without a path, the current tab stays selected.
    if (!path || path->empty()) return;
    const SceneObject* page = categoryTabs->SelectPage(*path);
    if (!page) return Debug::LogWarning("UIStoreController: path {0} not found", *path);

    const size_t slash = path->find('/');
    if (slash == path->npos) return;
    auto* subTabs = page->GetBelow<UITabController>(Search::All);
    if (!subTabs) return Debug::LogWarning("UIStoreController: sub tab controller not found");
    // For "arena/weekly", the outer tabs get the whole path and the tabs inside the page get
    // "weekly".
    const std::string rest = path->substr(slash + 1);
    if (!subTabs->SelectPage(rest)) Debug::LogWarning("UIStoreController: sub path {0} not found", rest);
}

Task UIStoreController::OnAddToStack() {
    RestartTweens(*mAniamtionTarget);
    co_await Super::OnAddToStack();
    BlockClosedFunctions();
    // Created once and reused when the screen is added again. Without a model, the rest of the
    // screen still works.
    if (!Lobby) Lobby = UI3DLobby::Create(*LobbyTexture);
    if (!Lobby) co_return;
    // Frames head and shoulders, since the picture of the shopkeeper is small.
    Lobby->SetCameraPos(0, 1.68f, 0);
    Lobby->SetCameraSize(0.52f);
    Lobby->SetVariantName("P012-Variant");
}

void UIStoreController::OnFocus() {
    Super::OnFocus();
    // Updates the colours of the prices, since the player may have bought gold in the meantime.
    if (auto* page = GetSceneObject().GetBelow<UIStorePageController>()) page->ShowGoods();
}

void UIStoreController::BlockClosedFunctions() {
    constexpr int32_t kFunctions[] = {10022, 10033, 10024, 10032, 10066, 10067};
    // Collider and function are matched by index, so the order of both lists matters. The shorter
    // list sets the end.
    for (size_t i = 0; i < std::min(m_TopButtonsCollider.size(), std::size(kFunctions)); ++i) {
        const auto function = FuncTemplateManager::Instance().GetFunc(kFunctions[i]);
        // An enabled collider blocks its tab. A function that isn't in the table leaves the tab
        // open.
        m_TopButtonsCollider[i]->SetEnabled(function && !function->IsConditionOK());
    }
}

void UIStoreController::ButtonFlow(const SceneObject& button) {
    SceneObject& highlight = FlowTween->GetSceneObject();
    // A tab may be selected before the first frame has given the tabs their places.
    categoryTabs->GetSceneObject().Get<LayoutBox>()->LayOut();
    // The tween moves within the highlight's parent, so the button's position is converted to that
    // parent's space.
    TweenPosition::Begin(highlight, FlowTween->duration, highlight.GetParent()->ToLocal(button.GetPosition()));
}

void UIStoreController::OnLimitButtonClick() {
    ShowTip("ID_STORE_LEVEL_TOO_LOW");
}

Task UIStoreController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    // Comes last, since the base class still works on this object until its removal is done.
    DestroySelf();
}

}  // namespace game
