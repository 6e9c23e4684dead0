/*
 * Draws the fields of a race battle and turns a drag between two positions into a request to move
 * the member. The manager renders its cells in a fixed order of keys, a cell fills its items, and
 * an item remembers which position and member it stands for. A drop only sends the two places to
 * ChangePosition; what an item shows changes when Fill runs again. SetMovable on the manager
 * passes the permission to drag down to the items.
 */
#include "features/alliance/screens/battle/BattleFields.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/templates/constants/GameStringValue.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceResultItem, NameLabel, LevelLabel, PowerLabel, HeadImage, SelectFrame)
DESCRIBE_MEMBERS(AllianceResultCellController, FieldNameLabel, ScoreLabel, StateImage, ItemTList, BlackMask)
DESCRIBE_MEMBERS(AllianceResultCellManager, CellControllers)

namespace {

// Added to the widget depths during a drag and subtracted again on release, so both steps must use
// the same value.
constexpr int kDraggedDepthSteps = 50;
constexpr float kEmptyAlpha = 180 / 255.0f;

// Expects a decided battle, since Render calls it only when IsBattleOver is set. Another result is
// logged as an error.
const char* GetResultSprite(eBattleResult result) {
    switch (result) {
        case eBattleResult::win: return "Gang_Font_Sheng";
        case eBattleResult::fail: return "Gang_Font_Bai";
        case eBattleResult::draw: return "Gang_Font_Ping";
        default: break;
    }
    Debug::LogError("field result exception result={0}", result);
    return "";
}

}  // namespace

void AllianceResultItem::Fill(const std::string& fieldKey, int32_t position, const AllianceBattleMember* member) {
    // An empty position gets the uid -1. It can't be dragged, because StartDragging requires a uid
    // of at least 0, but it keeps its field and index and so remains a valid target.
    place = {fieldKey, position, member ? member->Uid : -1};
    // An occupied position is opaque, while an empty one has an alpha of 180 / 255, or about 0.71.
    if (auto* surface = GetSceneObject().Get<Widget>()) surface->SetAlpha(member ? 1 : kEmptyAlpha);
    SelectFrame->SetActive(member && AllianceUtil::IsLocalPlayer(member->Uid));
    HeadImage->SetSpriteName(member ? GetHeadSprite(member->Portrait) : "");
    if (!member) return ClearTexts({NameLabel, LevelLabel, PowerLabel});
    NameLabel->SetText(member->Name);
    LevelLabel->SetText(member->Level);
    PowerLabel->SetText(member->BattleRating);
}

void AllianceResultItem::SetMovable(bool value) {
    isMovable = value;
    // The collider follows the permission, so an item that can't be moved receives no touches
    // through it and is no target for a drop either.
    if (auto* collider = GetSceneObject().Get<Collider>()) collider->SetEnabled(value);
}

void AllianceResultItem::StartDragging() {
    if (isMovable && place.uid >= 0) Super::StartDragging();
}

void AllianceResultItem::OnDragDropStart() {
    Super::OnDragDropStart();
    Raise(kDraggedDepthSteps);
}

void AllianceResultItem::OnDragDropRelease(SceneObject* surface) {
    // Undoes the raise from OnDragDropStart before anything can return early; otherwise the depth
    // would grow by 50 with each drag.
    Raise(-kDraggedDepthSteps);
    // The base class gets no surface, because the drop is handled below.
    Super::OnDragDropRelease(nullptr);
    // Applies the stored permission to the collider again, as the drag may have left it in another
    // state.
    SetMovable(isMovable);
    const auto* target = surface ? surface->GetInParents<AllianceResultItem>() : nullptr;
    // The permission and the start of the battle are tested again here, because both can change
    // while the item is being dragged.
    if (!target || target == this || !isMovable || RaceBattle().BattleConfig->IsStartBattle) return;
    RaceBattle().ChangePosition(place, target->place);
}

void AllianceResultItem::Raise(int depthSteps) {
    for (Widget* widget : GetSceneObject().GetAllBelow<Widget>(Search::All))
        widget->SetDepth(widget->GetDepth() + depthSteps);
}

void AllianceResultCellController::Render(const std::string& key, const AllianceBattleMembers::AllianceField& field) {
    BlackMask->SetActive(field.IsBattleOver);
    // The key needs an entry in FieldNameDic, because the result of Find is dereferenced at once.
    FieldNameLabel->SetText(Localizer::GetString(*GameStringValue::FieldNameDic.Find(key)));
    ScoreLabel->SetText(ToText(field.Point) + Localizer::GetString("ID_ALLIANCE_POINT"));
    StateImage->SetSpriteName(field.IsBattleOver ? GetResultSprite(field.Result) : "");
    for (size_t i = 0; i < ItemTList.size() && i < field.Members.size(); ++i)
        ItemTList[i]->Fill(key, static_cast<int32_t>(i), field.Members[i].get());
}

void AllianceResultCellManager::Render(AllianceBattleMembers& fields) {
    // Cell i belongs to key i, and the shorter of the two lists sets the limit.
    for (size_t i = 0; i < CellControllers.size() && i < std::size(GameStringValue::FieldOrderNameList); ++i) {
        const std::string key = GameStringValue::FieldOrderNameList[i];
        const auto field = fields.FieldDic.find(key);
        if (field == fields.FieldDic.end()) {
            CellControllers[i]->Render(key, {});
            continue;
        }
        // The flag is cleared because the field's current data is drawn in the next step.
        field->second.IsUpdate = false;
        CellControllers[i]->Render(key, field->second);
    }
}

void AllianceResultCellManager::SetMovable(bool value) {
    for (const auto& cell : CellControllers) {
        for (const auto& item : cell->ItemTList) item->SetMovable(value);
    }
}

}  // namespace game
