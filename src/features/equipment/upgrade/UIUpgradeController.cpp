/*
 * Runs the page that turns a piece into its successor. A lookup update fills the views of the
 * current and the next piece, and the button handler sends the request whose response leads to
 * sound, effect and new red points. Separately, SetUpgradeData works out which worn pieces can be
 * upgraded and keeps the result in UpgradeArr. Both methods that draw red points read that array,
 * so it must be filled before them.
 */
#include "features/equipment/upgrade/UIUpgradeController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "features/equipment/EquipmentEffects.h"
#include "features/equipment/screens/EnchantAllController.h"
#include "features/partners/EquipmentAttributesManager.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIUpgradeController, m_Current, m_Next, materials, request, m_ToMaxWillDisable, m_ToMaxWillEnable,
                 m_EquipFx, successEffect, m_SucessSound, m_FailureSound, EquipPointList, UpgradeBtnRedPoint)
DESCRIBE_MEMBERS(UpgradeStatsDataLookup, m_CurrentBaseValue, m_NextBaseValue)
DESCRIBE_MEMBERS(UpradeViewUpgradeButtonHandler)

void UIUpgradeController::OnStarted() {
    Super::OnStarted();
    request->onResponse.Add(this, &UIUpgradeController::OnUpgradeResponse);
}

void UIUpgradeController::OnEnabled() {
    Super::OnEnabled();
    EquipmentEffects::MoveToUILayer(*m_EquipFx);
}

void UIUpgradeController::OnDisabled() {
    SetShown(m_EquipFx, false);
    EquipmentEffects::ClearDragCopies();
    Blacksmith::Store("blacksmith.upgrade.target", nullptr);
}

void UIUpgradeController::OnLookupUpdate(const std::string&, const Value&) {
    const auto piece = GetDefaultLookupData<std::string>();
    const std::string id = Dot::String("economy_id", GetLookupData<Value>(piece), "");
    const auto equipment = id.empty() ? nullptr : EconemyTemplateManager::Instance().GetEquipment(id);
    // Both views are emptied first because the code below may not fill them: an unknown piece
    // fills neither, and the last piece of a series fills only m_Current.
    m_Current->Reset();
    m_Next->Reset();
    // An UpgradeId of 0 marks the end of the series. A missing piece doesn't count as the end, so
    // the objects for a normal upgrade are shown then.
    ShowEndOfLine(equipment && equipment->UpgradeId == 0);
    if (!equipment) return;

    const auto show = [&](ItemTemplateComponent& view, int32_t itemId) {
        // Both views get the path of the same owned piece and differ only in the template id.
        view.SetInventoryId(piece);
        view.SetItemID(ToText(itemId));
    };
    show(*m_Current, equipment->Id);
    if (equipment->UpgradeId != 0) show(*m_Next, equipment->UpgradeId);
}

void UIUpgradeController::ShowEndOfLine(bool isAtEnd) {
    for (const auto& object : m_ToMaxWillDisable) object->SetActive(!isAtEnd);
    for (const auto& object : m_ToMaxWillEnable) object->SetActive(isAtEnd);
}

void UIUpgradeController::SetUpgradeData() {
    // The loop only sets flags to true. Without this reset, a piece that can no longer be upgraded
    // would keep its red point.
    ResetUpgradeArr();
    for (const auto& [position, slot, path] : Blacksmith::GetWornPieces()) {
        if (Blacksmith::CanUpgrade(path)) UpgradeArr.flags[position][GetEquipmentIndex(slot)] = true;
    }
}

void UIUpgradeController::DrawEquipRedPoint(int buddyIndex) {
    // The order of EquipPointList must match GetEquipmentIndex, because entry i shows the flag of
    // the slot with index i.
    for (size_t i = 0; i < EquipPointList.size(); ++i)
        EquipPointList[i]->SetActive(UpgradeArr.flags.at(buddyIndex).at(i));
}

void UIUpgradeController::DrawUpgradeButtonRedPoint() {
    SetShown(UpgradeBtnRedPoint, IsCanUpgrade());
}

void UIUpgradeController::OnUpgradeResponse(const Lumox::Response& response) {
    // A failed response ends here with its sound, so the steps below run only after a successful
    // upgrade.
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return EquipmentEffects::PostSound(m_FailureSound);
    // The next upgrade takes other materials.
    IgnoreSecondTap();
    EquipmentEffects::PostSound(m_SucessSound);
    Blacksmith::Store(DefaultDataID(), GetDefaultLookupData<Value>());
    PlayFx();
    EnchantAllController::RefreshRedPoints();
}

void UIUpgradeController::PlayFx() {
    constexpr int kMarks = 6;
    // The marks belong to the effect's instance, so Restart comes before the loop. With 4
    // materials listed, marks 1 to 4 are shown and 5 and 6 are hidden.
    EquipmentEffects::Restart(*m_EquipFx, successEffect.Get(), fx_sucessinstance);
    for (int i = 1; i <= kMarks; ++i)
        EquipmentEffects::ShowMark(fx_sucessinstance.Get(), i, i <= materials->CurrMaterialNum);
}

void UpgradeStatsDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const auto piece = GetDefaultLookupData<std::string>();
    m_CurrentBaseValue->SetText(piece.empty() ? "" : ToText(EquipmentAttributsCalc::CalcBaseAttriValue(piece)));
    m_NextBaseValue->SetText(piece.empty() ? "" : ToText(EquipmentAttributsCalc::CalcNextUpgradeBaseAttriValue(piece)));
}

void UpradeViewUpgradeButtonHandler::OnStarted() {
    Super::OnStarted();
    GetSceneObject().GetOrAdd<Button>().onClick.Add(this, &UpradeViewUpgradeButtonHandler::SendUpgradeRequest);
}

void UpradeViewUpgradeButtonHandler::SendUpgradeRequest() {
    auto* request = GetSceneObject().Get<UIServerRequest>();
    // Taps are ignored while a reply is pending, so a quick double tap doesn't send a second
    // upgrade.
    if (request && !request->IsWaiting()) request->SendRequest();
}

}  // namespace game
