/*
 * Shows an item's count and the places where it can be got, and takes the player to such a place.
 * Show reads the target from the data cache into ItemInfo, and UpdateDrop copies the template's
 * drops into DropDatas and labels one row for each. A tap on a row comes back as an index into the
 * same list, which GotoDrop turns into a view or a walk. Changes to the count are collected
 * through UpdateNum and announced once, in Close.
 */
#include "features/tooltips/GenericItemController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/AllianceUtil.h"
#include "features/common/GameItemUtil.h"
#include "features/common/items/UIGameItem.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "gamedata/templates/economy/Stores.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/paths/WorldMapPathManager.h"
#include "shell/events/EventManager.h"
#include "shell/hooks/CampaignHooks.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

#include <optional>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(GenericItemController, m_UIGameItem, m_DropTitleLabel, m_GameItemDesc, m_UseDescLabel,
                 m_SellPriceLabel, m_NumLabel, Drop, DropShadow, DropItemsRoot, m_AbleSellT, m_UnAbleSellT, m_AbleUse,
                 m_SourceLabelList, OnSell, OnUse, OnGoto)

namespace {

constexpr char kFirstCharge[] = "first_charge";
constexpr char kTowerScene[] = "ChiYanCheng";
constexpr char kTowerKeeper[] = "NPCSpawns_A";
constexpr int32_t kAllianceFunction = 10019;

Global<Ref<GenericItemController>> instance;

// What a row says, and whether its button can be pressed.
struct Source {
    std::string text;
    bool isAvailable = false;
};

// Index1 is the chapter and Index2 the campaign. A missing template leaves its half of the text
// empty, so a chapter "North" without a campaign reads "North:".
Source DescribeCampaign(const DropData& drop) {
    const auto& scenes = SceneTemplateManager::Instance();
    const auto chapter = scenes.GetOrvikMainChatpterTplById(drop.Index1);
    const auto campaign = scenes.GetOrvikMainCampaignTplById(drop.Index2);
    return {(chapter ? chapter->Name : "") + ":" + (campaign ? campaign->Name : ""),
            GetCampaignHooks().isOpen(drop.Index2)};
}

Source DescribeStore(const std::string& type) {
    const std::string* textId = GameStringValue::StoreTypeDic.Find(type);
    // An unknown store type still yields a source, with empty text and not available, so its row
    // is blank and its button is off.
    if (!textId) return {};
    return {Localizer::GetString(*textId), Stores::IsStoreEnable(Stores::StoreIdDic(type))};
}

// Needs the function's conditions and membership of an alliance. A missing function template
// counts as closed.
bool IsAllianceOpen() {
    const auto function = FuncTemplateManager::Instance().GetFunc(kAllianceFunction);
    return function && function->IsConditionOK() && AllianceUtil::IsJoinedAlliance();
}

// Returns nothing for a type without a case here; ShowName then leaves the text and button of that
// row untouched.
std::optional<Source> DescribeSource(const DropData& drop) {
    using Localizer::GetString;
    switch (drop.Type) {
        case DropType::Scene: return DescribeCampaign(drop);
        case DropType::Store: return DescribeStore(drop.Index1);
        case DropType::Lottery: return Source{GetString("ID_LOTTERY_NAME"), true};
        case DropType::Activity:
            return Source{GetString(drop.Index1 == kFirstCharge ? "ID_FIRST_CHARGE_GET" : "ID_ACTIVITY_GET_NAME"),
                          false};
        case DropType::InifiniteChallenge:
            return Source{
                GetString("ID_INFINITE_CHALLENGE") + " " + Localizer::Format("ID_LEVEL_TEXT_FORMAT", drop.Index1),
                true};
        case DropType::Alliance: return Source{GetString("ID_ALLIANCE"), IsAllianceOpen()};
        case DropType::AllianceCopy: return Source{GetString("ID_ALLIANCE_COPY"), IsAllianceOpen()};
        default: return std::nullopt;
    }
}

void GotoCampaign(const DropData& drop, UIController* screen) {
    // The id is parsed before anything is closed, so a bad one leaves the player on the current
    // screen.
    const auto campaign = ParseInt32(drop.Index2);
    if (!campaign)
        return Debug::LogError("GotoDrop: the campaign id \"{0}\" is no number; the screen stays", drop.Index2);
    if (screen) screen->Close();
    GetCampaignHooks().select(*campaign);
    OpenView("ZVChapterView", drop.Index1);
}

void GotoTower(UIController* screen) {
    const std::string scene = SceneLogicManager::CurrentSceneLogic().CurrentSceneName;
    // When the player is already in the tower's scene, the screen and the UI stack are closed
    // before the walk to the keeper starts. From another scene, nothing is closed here.
    if (scene == kTowerScene) {
        if (screen) screen->Close();
        if (UIStack::IsReady()) UIStack::Instance()->ExitStack(false);
    }
    WorldMapPathManager::Instance().StartPathFindToNpcFly(scene, kTowerScene, kTowerKeeper);
}

}  // namespace

GenericItemController* GenericItemController::Instance() {
    return instance->Get();
}

// The first controller to be created takes the shared reference. Later ones don't replace it while
// it is set.
void GenericItemController::OnCreated() {
    if (!*instance) *instance = this;
}

// Fills ItemInfo from the tooltip's data and returns whether there is an item to show. The target
// has two meanings: with the kUnhave entry present it is an economy id, and otherwise it is the
// inventory id under which the economy id and count are stored.
bool GenericItemController::ReadTarget() {
    const auto& data = DataLookupsCache::Instance();
    std::string target;
    const bool hasTarget = data.SearchDataByID(UITooltipManager::kTarget, target);
    if (std::string unhave; data.SearchDataByID(UITooltipManager::kUnhave, unhave)) {
        if (!hasTarget) Debug::LogError("SearchDataByID {0}is null", UITooltipManager::kTarget);
        // InventoryId stays empty here, which later tells Close that there is no inventory entry
        // to clear.
        ItemInfo = {.EconomyId = target, .Num = GameItemUtil::GetInventoryItemNum(target)};
        return hasTarget;
    }

    ItemInfo = {.InventoryId = target};
    if (!hasTarget || !data.SearchDataByID(target + ".economy_id", ItemInfo.EconomyId)) {
        Debug::LogError("SearchDataByID {0}.economy_id is null", "{tooltip.target}");
        return false;
    }
    // A missing count is only logged, and the item is still shown.
    if (!data.SearchDataByID(target + ".num", ItemInfo.Num)) Debug::LogError("SearchDataByID inventory_id==null");
    return true;
}

void GenericItemController::Show() {
    if (!ReadTarget()) return;
    m_UIGameItem->UpdateUI(ItemInfo.EconomyId, UIGameItem::TYPE_GAMINVENTORY);
    const auto item = EconemyTemplateManager::Instance().GetItem(ItemInfo.EconomyId);
    // Without a template the method stops here: the item widget is already updated, but the drop
    // list and the count still show their previous content.
    if (!item) return;

    m_DropTitleLabel->SetText(Localizer::GetString("ID_DROP_PATH"));
    DropItemsRoot->SetActive(true);
    UpdateDrop(*item);
    ShowNum();
    m_GameItemDesc->SetText(item->Desc);
    for (const auto& label : {m_UseDescLabel, m_GameItemDesc, m_SellPriceLabel})
        label->GetSceneObject().SetActive(false);
    for (const auto& buttons : {m_AbleUse, m_AbleSellT, m_UnAbleSellT}) buttons->SetActive(false);
}

void GenericItemController::Close() {
    // Only a count changed through UpdateNum has to be announced. The exchange clears the flag, so
    // closing again raises no second event.
    if (!std::exchange(m_IsSell, false)) return;
    // A used-up item is overwritten with an empty value before the event is raised, so that
    // listeners reading the cache find the new state.
    if (ItemInfo.Num < 1 && !ItemInfo.InventoryId.empty())
        DataLookupsCache::Instance().CacheData(ItemInfo.InventoryId, {});
    EventManager::Raise(BagChangedEvent{});
}

void GenericItemController::UpdateDrop(const EconemyItemTemplate& item) {
    // OnGoto looks up the tapped row in this copy, so it must be the same list in the same order
    // as the one given to ShowName.
    DropDatas = item.DropDatas;
    const std::string heading = Localizer::GetString(DropDatas.empty() ? "ID_DROP_NONE" : "ID_DROP_SOURCES");
    Drop->SetText(heading);
    if (DropShadow) DropShadow->SetText(heading);
    ShowName(m_SourceLabelList, DropDatas);
}

// Takes the new total, not the difference. The flag set here makes the next Close raise the bag
// event.
void GenericItemController::UpdateNum(int32_t num) {
    m_IsSell = true;
    ItemInfo.Num = num;
    ShowNum();
}

void GenericItemController::ShowNum() {
    m_NumLabel->SetText(Localizer::GetString("ID_LABEL_NAME_HADE") + ToText(ItemInfo.Num));
}

void GenericItemController::Leave(const std::string& viewname) {
    if (auto* screen = GetSceneObject().Get<UIController>()) screen->Close();
    OpenView(viewname, Value::Of(ItemInfo));
}

void GenericItemController::OnGoto(int32_t index) {
    if (DropDatas.empty()) return;
    if (index < 0 || index >= std::ssize(DropDatas)) return Debug::LogError("index > DropDatas.Count");
    // A copy, because GotoDrop may close the screen and still read the drop afterwards, as
    // GotoCampaign does with Index1.
    const DropData drop = DropDatas[index];
    GotoDrop(drop, GetSceneObject().Get<UIController>());
}

// Pairs labels and drops by index and hides the rows left over: three drops on five labels hide
// the last two. Drops beyond the last label get no row. The row is the label's parent, so hiding
// it also hides the button.
void GenericItemController::ShowName(const std::vector<Ref<Label>>& labelList, const std::vector<DropData>& dropDatas) {
    for (size_t i = 0; i < labelList.size(); ++i) {
        labelList[i]->GetSceneObject().GetParent()->SetActive(i < dropDatas.size());
        const auto source = i < dropDatas.size() ? DescribeSource(dropDatas[i]) : std::nullopt;
        if (source) SetButtonEnable(*labelList[i], source->text, source->isAvailable);
    }
}

// The text has the same colour in both cases. The state shows in the button, which turns grey and
// can't be pressed, and in the optional "Locked" marker. The button must be on the label's parent;
// without one the text is set but the marker isn't changed.
void GenericItemController::SetButtonEnable(Label& label, const std::string& text, bool enable) {
    ZVUIUtil::SetSelfAndChildText(&label, GameColorValue::GetFormatColorStr(GameColorValue::Write_Str, text));
    const SceneObject& line = *label.GetSceneObject().GetParent();
    auto* button = line.Get<Button>();
    if (!button) return Debug::LogError("uw = null");
    button->SetDefaultColour(enable ? Colour::white : Colour{0.6f, 0.6f, 0.6f, 1});
    button->SetClickable(enable);
    if (SceneObject* marker = line.FindPath("Locked")) marker->SetActive(!enable);
}

// What happens to the current screen depends on the type. A campaign or the lottery closes it
// first, the infinite challenge closes it only in the tower's own scene, and the other cases don't
// close it here. The controller may be null, which is checked before each Close.
void GenericItemController::GotoDrop(const DropData& dropData, UIController* curController) {
    switch (dropData.Type) {
        case DropType::Scene: return GotoCampaign(dropData, curController);
        case DropType::Store: return OpenView("StoreView", dropData.Index1);
        case DropType::Lottery:
            if (curController) curController->Close();
            return OpenView("LotteryView");
        case DropType::Activity:
            // Of the activities only the first charge has a view to open; others are logged and
            // nothing opens.
            if (dropData.Index1 != kFirstCharge) return Debug::LogError("goto Activity error");
            return OpenView("FirstChargeUI");
        case DropType::InifiniteChallenge: return GotoTower(curController);
        case DropType::Alliance: return AllianceUtil::OpenHud();
        case DropType::AllianceCopy: return OpenView("AllianceCopyHudUI");
        default: return Debug::LogError("drop type error =None");
    }
}

}  // namespace game
