/*
 * Manages the team's 3D models and the buttons that open other views from the screen. At each
 * focus a task loads the models one after another, and its handle is kept in building so that a
 * new start or DestroyBuddys can stop it. OpenOverHero hides the first model, and the opened
 * view's "OnClose" callback shows it again. Between the two, IsHeroBuddyVisible is true, so it
 * marks a model that is hidden and still has to come back.
 */
#include "features/inventory/screens/InventoryAllController.h"

#include "characters/looks/lookups/PlayerWingDataLookup.h"
#include "engine/base/Describe.h"
#include "features/inventory/HeroParts.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "render/settings/RenderSettingsManager.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

DESCRIBE_MEMBERS(InventoryAllController, SkillRedPoint, SkillGrid, mRenderSettingObj, m_Buddys, OnPopSkillClick,
                 OnPopGiftClick, OnPopFashionClick, OnPopWingClick, OnPopAnimalClick, InitBuddys, StartInitBuddysAsync,
                 DestroyBuddys)

static constexpr int32_t kAnimalFunction = 10047;

Task InventoryAllController::OnRemoveFromStack() {
    // Goes before the base class's part, which ends with DestroySelf, so that the spawners are
    // still there to be cleaned up.
    DestroyBuddys();
    co_await Super::OnRemoveFromStack();
}

void InventoryAllController::OnFocus() {
    Super::OnFocus();
    // Needed at each focus: a screen above this one may have cancelled the loading of a model.
    StartInitBuddysAsync();
    const auto* skills = FindPart<ISkillPanel>(SkillGrid);
    SkillRedPoint->SetActive(skills && skills->HasNewSkill());
    auto* settings = RenderSettingsManager::Instance();
    if (settings && mRenderSettingObj) settings->SetActiveRenderSettings(mRenderSettingObj->GetName());
}

void InventoryAllController::StartInitBuddysAsync() {
    // Without the stop, a second focus during a load would leave two tasks working on the same
    // spawners.
    building.Stop();
    building = StartTask(InitBuddysAsync());
}

Task InventoryAllController::InitBuddysAsync() {
    for (const auto& buddy : m_Buddys) {
        auto* spawner = FindPart<ICharacterSpawner>(buddy);
        if (!spawner) continue;
        // The next model waits for this one, so they appear in the order of m_Buddys.
        co_await spawner->InitCharacterAsync();
        spawner->ShowCharacter();
    }
}

// Does the work of InitBuddysAsync within the call, without a task.
void InventoryAllController::InitBuddys() {
    for (const auto& buddy : m_Buddys) {
        auto* spawner = FindPart<ICharacterSpawner>(buddy);
        if (!spawner) continue;
        spawner->InitCharacter();
        spawner->ShowCharacter();
    }
}

void InventoryAllController::DestroyBuddys() {
    // Otherwise the task could go on and create a model after its spawner has been cleared.
    building.Stop();
    for (const auto& buddy : m_Buddys) {
        if (auto* spawner = FindPart<ICharacterSpawner>(buddy)) spawner->DestroyCharacter();
    }
}

void InventoryAllController::OnPopSkillClick() {
    ShowMessage(MessageTemplateManager::NoOpenTipsId);
}

void InventoryAllController::OnPopGiftClick() {
    // Looks up the panel when the callback runs, not when the view opens. UIGiftController calls
    // it after the server has accepted the new skills.
    const Delegate<void()> redraw(this, [this] {
        if (auto* skills = FindPart<ISkillPanel>(SkillGrid)) skills->RenderHeroSkillPanel();
    });
    GlobalMenuManager::Instance()->Open("UIGift", Table{{"OnClose", Value::Of(redraw)}});
}

void InventoryAllController::OnPopAnimalClick() {
    IgnoreSecondTap();
    FuncTemplateManager::OpenFunc(kAnimalFunction);
}

void InventoryAllController::OpenOverHero(const std::string& viewname) {
    auto& views = *GlobalMenuManager::Instance();
    const Delegate<void()> onClose(this, &InventoryAllController::ShowHeroAgain);
    views.Open(viewname, Table{{"OnClose", Value::Of(onClose)}});
    // A view that doesn't exist never calls back.
    if (!views.HasMenuCreator(viewname)) return;
    // A second tap finds the hero hidden already.
    if (m_Buddys.empty() || !m_Buddys[0]->IsActive()) return;
    // Set only by the call that really hides the model, so ShowHeroAgain leaves alone a model that
    // was hidden for another reason.
    IsHeroBuddyVisible = true;
    m_Buddys[0]->SetActive(false);
}

void InventoryAllController::ShowHeroAgain() {
    // Reads and clears the flag in one step, so a second callback does nothing. The flag is set
    // only after a check that m_Buddys isn't empty, which is why index 0 needs no check here.
    if (!std::exchange(IsHeroBuddyVisible, false)) return;
    m_Buddys[0]->SetActive(true);
    if (auto* wing = m_Buddys[0]->GetBelow<PlayerWingDataLookup>()) wing->FullLookupDataUpdate();
}

}  // namespace game
