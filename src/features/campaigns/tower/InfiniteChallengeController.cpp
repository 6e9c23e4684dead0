/*
 * Drives the tower screen from the progress that InfiniteChallengeManager keeps. Adding the screen
 * to the stack locks the buttons, requests fresh data and registers a listener. An update then
 * rebuilds the layer list and shows the current layer, which enables the buttons that the progress
 * allows. Selecting another layer only previews it, with the buttons locked. The click handlers
 * pass the work to the manager, and two flags keep a second click from sending a challenge or a
 * reset twice.
 */
#include "features/campaigns/tower/InfiniteChallengeController.h"

#include "characters/views/UI3DLobby.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/alliance/AllianceUtil.h"
#include "features/campaigns/tower/InfiniteChallengeManager.h"
#include "features/campaigns/tower/InfiniteSceneScroll.h"
#include "features/common/items/UIShowItem.h"
#include "features/guide/OpenGuideManager.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "playerdata/typed/INodeData.h"
#include "playerdata/vip/VIPPrivilege.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(InfiniteChallengeController, ChallengeBtn, FlyupBtn, ResetBtn, AddAwardBtn, ChallengeLevelLabel,
                 HighestRecordLabel, ResetNumLabel, RecommendPowerLabel, GoldAwardLabel, EnemyIcons, DropItems,
                 SceneScroll, LayerScrollOffsetSize, lobbyTexture, OnChallengeClick, OnFlyupClick, OnResetBtnClick,
                 OnCheckAllAwardBtnClick, OnRuleBtnClick, OnRankBtnClick)

constexpr char kViewName[] = "UltimateChallengeUI";

// Valid only after the manager's Initialize, which sets Info.
static const InfiniteChallengeInfo& GetInfo() {
    return *InfiniteChallengeManager::Instance().Info;
}

void InfiniteChallengeController::OnCreated() {
    Super::OnCreated();
    SceneScroll->onSelect = {this, &InfiniteChallengeController::OnSelectLayerClick};
}

Task InfiniteChallengeController::OnAddToStack() {
    IsHaveChallengeClick = IsResetBtnClick = false;
    // The buttons stay locked until OnInfoListener receives a usable layer, so the player can't
    // act on old progress.
    DisableButtons();
    InfiniteChallengeManager::Instance().GetInfo();
    GlobalMenuManager::PushCache(kViewName);
    GameDataLumoxManager::Instance().RegisterListener(InfiniteChallengeManager::InfoDataId,
                                                      {this, &InfiniteChallengeController::OnInfoListener});
    co_await Super::OnAddToStack();
}

Task InfiniteChallengeController::OnRemoveFromStack() {
    // The listener goes before the base class's removal, so that no update touches the widgets
    // while the screen is closing or after it's destroyed. Id and method must match the
    // registration in OnAddToStack.
    GameDataLumoxManager::Instance().UnRegisterListener(InfiniteChallengeManager::InfoDataId,
                                                        {this, &InfiniteChallengeController::OnInfoListener});
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void InfiniteChallengeController::OnCancelButtonClick() {
    // Takes back the entry that OnAddToStack pushed.
    GlobalMenuManager::RemoveCache(kViewName);
    Super::OnCancelButtonClick();
}

void InfiniteChallengeController::OnInfoListener(const std::string&, INodeData&) {
    const InfiniteChallengeInfo& info = GetInfo();
    // Until the server has sent a layer there is nothing to show, and the buttons remain locked.
    if (info.CurrentLayer < 1) return;
    SetLayerScroll(info.TopLayer, info.CurrentLayer);
    ShowCurrentLayer();
}

void InfiniteChallengeController::ShowCurrentLayer() {
    const InfiniteChallengeInfo& info = GetInfo();
    // CurrentLayer can lie past the top. With 120 layers and CurrentLayer 121, the details show
    // layer 120 and the challenge button stays off.
    const int32_t layer = std::min(info.CurrentLayer, info.TopLayer), resets = GetResidueResetNum();
    // The label shows one less than HighestLayer: 15 gives 14, and 0 gives 0 rather than -1.
    HighestRecordLabel->SetText(std::max(info.HighestLayer - 1, 0));
    ResetNumLabel->SetText(resets);
    ChallengeBtn->SetClickable(info.CurrentLayer <= info.TopLayer);
    // A sweep needs layers to skip: with HighestLayer 15 it's possible from layer 14, but not from
    // 15.
    FlyupBtn->SetClickable(info.SweepNum >= 1 && info.CurrentLayer < info.HighestLayer);
    ResetBtn->SetClickable(resets >= 1 && info.CurrentLayer > 1);
    AddAwardBtn->SetClickable(layer > 1);
    ShowLayer(layer);
    // Takes the layer without the limit above, so at 121 of 120 no row gets the frame.
    SceneScroll->Select(info.CurrentLayer);
}

void InfiniteChallengeController::OnSelectLayerClick(int32_t layer) {
    if (layer < 1) return Debug::LogError("show layer <=0");
    // Uses the same limit as ShowCurrentLayer, so that selecting the player's own layer after a
    // preview enables the buttons again.
    if (layer == std::min(GetInfo().CurrentLayer, GetInfo().TopLayer)) return ShowCurrentLayer();
    DisableButtons();
    ShowLayer(layer);
    SceneScroll->Select(layer);
}

// A layer that isn't in the tables comes back as an empty LayerInfo: the numbers become 0, the
// enemy frames are hidden, and the previous model stays.
void InfiniteChallengeController::ShowLayer(int32_t layer) {
    const auto layerInfo = InfiniteConfigInfo::Instance().GetLayerInfo(layer);
    ChallengeLevelLabel->SetText(Localizer::Format("ID_LEVEL_TEXT_FORMAT", layer));
    SetRightInfo(layerInfo);
    CreateModel(layerInfo.ModelName);
}

void InfiniteChallengeController::DisableButtons() {
    for (const auto& button : {ChallengeBtn, FlyupBtn, ResetBtn, AddAwardBtn}) button->SetClickable(false);
}

int32_t InfiniteChallengeController::GetResidueResetNum() {
    // With 3 resets in total and 1 used, 2 are left. If the total falls below the number used, the
    // result is logged and counts as 0.
    const int32_t left = VIPTemplateManager::Instance().GetTotalNum(VIPPrivilegeKey::InfiniteChallengeResetTimes) -
                         GetInfo().HaveResetNum;
    if (left < 0) Debug::LogError("InfiniteChallenge Residue ResetTimes <0");
    return std::max(left, 0);
}

void InfiniteChallengeController::SetLayerScroll(int32_t totalLayer, int32_t currentLayer) {
    using enum eInfiniteSceneState;
    std::vector<InfiniteLayerInfo> rows;
    // Runs from the top layer down, so that layer 1 is the last row.
    for (int32_t layer = totalLayer; layer >= 1; --layer) {
        // With currentLayer 5, layer 4 is Passed, 5 is Current and 6 is UnPassed.
        const eInfiniteSceneState state = layer < currentLayer ? Passed : layer == currentLayer ? Current : UnPassed;
        rows.push_back({layer, InfiniteConfigInfo::Instance().GetLayerInfo(layer).DropIcon, state});
    }
    SceneScroll->SetDataItems(std::move(rows));

    // The scroll position is 0 at the top layer and near 1 at layer 1. With 120 layers, the
    // default offset and current layer 30, it is 1 - 0.25 + 0.03 = 0.78. The three layers below
    // the top one, and the top itself, get no offset, because they are already at the upper end.
    const float offset = currentLayer <= totalLayer - 4 ? LayerScrollOffsetSize : 0;
    Coroutines::Run(SetDragAmount(1 - float(currentLayer) / float(totalLayer) + offset));
}

Task InfiniteChallengeController::SetDragAmount(float dragAmount) {
    // Wait for the list, which creates its cells in the next frame.
    co_await EndOfFrame();
    co_await NextFrame();
    // The clamp is needed at both ends: of 120 layers, layer 1 gives about 1.02 and a current
    // layer of 121 gives slightly less than 0.
    SceneScroll->GetSceneObject().GetInParents<ScrollView>()->SetDragAmount(0, Clamp01(dragAmount), false);
}

void InfiniteChallengeController::SetRightInfo(const InfiniteConfigInfo::LayerInfo& layerInfo) {
    RecommendPowerLabel->SetText(layerInfo.RecommendPower);
    GoldAwardLabel->SetText(layerInfo.Gold);

    for (size_t i = 0; i < EnemyIcons.size(); ++i) {
        // Switches the parent, so that the frame disappears together with its icon. With 5 icons
        // and 3 enemies, the last two are hidden; enemies beyond the number of icons aren't shown.
        EnemyIcons[i]->GetSceneObject().GetParent()->SetActive(i < layerInfo.EnemyHeaders.size());
        if (i >= layerInfo.EnemyHeaders.size()) continue;
        const int32_t id = layerInfo.EnemyHeaders[i];
        if (const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(id))
            EnemyIcons[i]->SetSpriteName(Format("{0}_Main", hero->icon));
        else Debug::LogError("GetHeroInfo =null heroInfoId={0}", id);
    }

    std::vector<ShowItemData> drops;
    for (const int32_t id : layerInfo.DropItemIds) drops.push_back({.type = "gaminventory", .id = ToText(id)});
    UIShowItem::Fill(DropItems, drops);
}

void InfiniteChallengeController::CreateModel(const std::string& modelName) {
    if (modelName.empty()) return;
    // The lobby is created with the first layer that names a model and then reused. The variant is
    // set only if the name differs, so updates that show the same layer leave the model alone.
    if (!Lobby) Lobby = UI3DLobby::Create(*lobbyTexture);
    if (Lobby && Lobby->VariantName() != modelName) Lobby->SetVariantName(modelName);
}

void InfiniteChallengeController::OnChallengeClick() {
    if (AllianceUtil::GetIsInTransferDart("ID_INFINITE_CHALLENGE")) return;
    // The exchange sets the flag and returns its old value, so only the first click gets through.
    // The transfer check comes earlier, so that a refused click doesn't use up the flag.
    if (std::exchange(IsHaveChallengeClick, true)) return;
    // The screen can close before the request, because the reply is handled by the manager and not
    // by this object.
    Close();
    InfiniteChallengeManager::Instance().Challenge();
}

void InfiniteChallengeController::OnFlyupClick() {
    if (AllianceUtil::GetIsInTransferDart("ID_INFINITE_CHALLENGE")) return;
    if (GetInfo().SweepNum < 1) return Debug::LogError("InfiniteChallengeManager.Instance.Info.residueSweepNum>1");
    // The rewards are shown even if this screen was closed before the reply.
    InfiniteChallengeManager::Instance().SweepToHighest([screen = Ref(this)](const Value& awards) {
        if (awards) GlobalMenuManager::Instance()->Open("SweepView", awards);
        else Debug::LogError("OnFlyup fail");
        // The manager applies the reply before it calls back, so SweepNum is already the new
        // number here.
        if (screen) screen->FlyupBtn->SetClickable(GetInfo().SweepNum > 0);
    });
}

void InfiniteChallengeController::OnResetBtnClick() {
    // The flag is set only if a reset is left. The manager calls back after success, after failure
    // and when the request wasn't sent, so the flag is cleared each time.
    if (GetResidueResetNum() < 1 || std::exchange(IsResetBtnClick, true)) return;
    const bool isGuided = OpenGuideManager::Instance().IsCurrentGuideInThisView(kViewName);
    InfiniteChallengeManager::Instance().Reset(isGuided, {this, [this] { IsResetBtnClick = false; }});
}

void InfiniteChallengeController::OnCheckAllAwardBtnClick() {
    // The reply uses nothing from this screen, so the list can open even after the screen has
    // gone. A failed request gives null and opens nothing.
    InfiniteChallengeManager::Instance().GetAllAward([](const Value& awards) {
        if (awards) GlobalMenuManager::Instance()->Open("CheckAwardUI", awards);
    });
}

void InfiniteChallengeController::OnRuleBtnClick() {
    GlobalMenuManager::Instance()->Open("RuleUIView", Localizer::GetString("ID_ULTIMATE_CHALLENGE_RULES"));
}

void InfiniteChallengeController::OnRankBtnClick() {
    GlobalMenuManager::Instance()->Open("RankView", "InfiniteChallengeRankList/LayerRank (1)");
}

}  // namespace game
