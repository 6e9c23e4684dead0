/*
 * Runs the gem combining screen from filtering its list to celebrating the result. A click passes
 * the level checks of GemCombination before the request is sent, and an accepted response discards
 * the chosen gems and plays the effect. Leaving or disabling the screen gives back gems still
 * chosen. The button classes below switch groups of objects by how many of their data paths hold a
 * value.
 */
#include "features/equipment/gems/UICombineController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/EquipmentEffects.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UICombineController, m_CombineList, request, m_CombineSucessFx, successEffect, m_CombineSuccessSound,
                 OnFind, OnCombineClick)
DESCRIBE_MEMBERS(CombineButtonController, m_EnableList, m_DisableList)
DESCRIBE_MEMBERS(UICombineBGStateDataLookup)

Ref<UICombineController>& UICombineController::instance() {
    static Global<Ref<UICombineController>> screen;
    return *screen;
}

void UICombineController::OnStarted() {
    Super::OnStarted();
    instance() = this;
    request->onResponse.Add(this, &UICombineController::OnCombineResponse);
}

Task UICombineController::OnAddToStack() {
    const auto type = DataLookup::GetLookupData<std::string>("{" + std::string(GemCombination::kTarget) + "}.type");
    // Set before the base class adds the screen, so that the list is already narrowed to the
    // target's type.
    m_CombineList->PageSettings.at(0).InspectableFilter.Query.back().Value = type;
    co_await Super::OnAddToStack();
}

Task UICombineController::OnRemoveFromStack() {
    GemCombination::ReturnAll();
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void UICombineController::OnDisabled() {
    Super::OnDisabled();
    // If PlaySuccess is cut off during its wait, the flag would stay true and later successes
    // would show no effect.
    m_sucessFxState = false;
    SetShown(m_CombineSucessFx, false);
    EquipmentEffects::ClearDragCopies();
    GemCombination::ReturnAll();
}

void UICombineController::OnCombineClick() {
    if (request->IsWaiting()) return;
    if (GemCombination::CheckTargetLevel() && GemCombination::CheckChosenLevels()) request->SendRequest();
}

void UICombineController::OnCombineResponse(const Lumox::Response& response) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return;
    // A rejected response has returned by now, so its gems stay chosen.
    GemCombination::Discard();
    Debug::Log("[UICombineController]OnRequestResponse: Combine done successfully!");
    if (!m_sucessFxState) StartTask(PlaySuccess());
    EquipmentEffects::PostSound(m_CombineSuccessSound);
}

Task UICombineController::PlaySuccess() {
    m_sucessFxState = true;
    EquipmentEffects::Restart(*m_CombineSucessFx, successEffect.Get(), fx_sucessinstance);
    co_await Seconds(1);
    m_CombineSucessFx->SetActive(false);
    m_sucessFxState = false;
}

void CombineButtonController::OnLookupUpdate(const std::string&, const Value&) {
    // With values at two of three paths, this class is on and UICombineBGStateDataLookup is off.
    const bool isOn = IsOn(
        std::ranges::count_if(dataIDList, [](const std::string& path) { return bool(GetLookupData<Value>(path)); }));
    for (const auto& object : m_EnableList) object->SetActive(isOn);
    for (const auto& object : m_DisableList) object->SetActive(!isOn);
}

}  // namespace game
