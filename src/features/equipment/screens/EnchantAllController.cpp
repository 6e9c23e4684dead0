/*
 * Runs the blacksmith screen, which hosts the pages for enchanting, upgrading, refining and
 * forging around one choice of hero. SetMenuData picks the tab to open, and OnFocus brings the
 * pages up to date. A click on a hero or a tab ends in DrawBuddyRedPoint, which turns the flags of
 * the open page into points on the heroes. Closing, or leaving for the wing or luckstone view,
 * first goes through EnchantCache and continues in its callback.
 */
#include "features/equipment/screens/EnchantAllController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/enchant/EnchantCache.h"
#include "ui/common/controls/UITabController.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(EnchantAllController, m_EnchantSave, m_CategoryTabs, buddies, m_NewUIEnchantController, upgradePage,
                 m_UIRefineController, m_UIForgeController, m_BuddyPoints, OnRuleBtnClick, OnWingClick,
                 OnLuckstoneClick, OnCloseClick)

static constexpr char kEnchantTab[] = "EnchantTab1";
// Both names must equal what CurTabName returns, since the red points and the rule ids depend on
// them.
static constexpr char kUpgradeTab[] = "CraftTab1";

Ref<EnchantAllController>& EnchantAllController::Instance() {
    static Global<Ref<EnchantAllController>> screen;
    return *screen;
}

void EnchantAllController::OnCreated() {
    Super::OnCreated();
    Instance() = this;
    // The points stay hidden until the first draw, which a press on a tab or UpdateRedPoint
    // brings.
    DisableAllBuddyRedPoint();
    m_CategoryTabs->PressEventList.Add(this, &EnchantAllController::DrawBuddyRedPoint);
}

void EnchantAllController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // A parameter that isn't a string, or is an empty one, opens the first tab. An unknown page
    // name leaves with a warning, before Frame is stored.
    const auto* path = param.As<std::string>();
    if (!path || path->empty()) m_CategoryTabs->SelectTab(0);
    else if (!m_CategoryTabs->SelectPage(*path))
        return Debug::LogWarning("EnchantAllController: path {0} not found", *path);
    Blacksmith::Store("Frame", "new_bb");
}

void EnchantAllController::OnFocus() {
    Super::OnFocus();
    // No message is open any more. One that was replaced by another hasn't called back.
    for (const auto& panel : m_NewUIEnchantController->EquipControllers) panel->IsHaveShowMsg = false;
    UpdateRedPoint();
    buddies->Refresh();
    upgradePage->materials->RefreshMaterialNum();
    m_UIRefineController->UpdateUI();
    m_UIForgeController->UpdateMaterial();
    m_CategoryTabs->UpdateTabState();
}

Task EnchantAllController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void EnchantAllController::RefreshRedPoints() {
    if (Instance()) Instance()->UpdateRedPoint();
}

void EnchantAllController::UpdateRedPoint() {
    m_NewUIEnchantController->SetStrengthenData();
    m_NewUIEnchantController->UpdateStrengthenTabRedPoint();
    upgradePage->SetUpgradeData();
    upgradePage->DrawUpgradeButtonRedPoint();
    upgradePage->DrawEquipRedPoint(buddies->CurSelectIndex());
    // Comes last because it reads the arrays of the two pages updated above.
    DrawBuddyRedPoint();
}

void EnchantAllController::DrawBuddyRedPoint() {
    const std::string tab = m_CategoryTabs->CurTabName();
    Blacksmith::SlotFlags shown;
    // An empty name counts as the enchant tab. On tabs other than these two, the flags keep their
    // initial value.
    if (tab == kEnchantTab || tab.empty()) shown = m_NewUIEnchantController->IsCanStrengthenArr;
    if (tab == kUpgradeTab) shown = upgradePage->UpgradeArr;
    for (int i = 0; i < std::ssize(m_BuddyPoints); ++i) m_BuddyPoints[i]->SetActive(shown.Any(i));
}

void EnchantAllController::DisableAllBuddyRedPoint() {
    ShowFirst(m_BuddyPoints, 0);
}

std::string EnchantAllController::GetCurRuleId() const {
    constexpr std::pair<const char*, const char*> kRules[] = {{kEnchantTab, "ID_RULE_ENCHANT"},
                                                              {kUpgradeTab, "ID_RULE_CRAFT"},
                                                              {"SocketTab1", "ID_RULE_SOCKET"},
                                                              {"ConvertTab1", "ID_RULE_REFINE"},
                                                              {"ForgeTab1", "ID_RULE_FORGE"}};
    for (const auto& [tab, rule] : kRules) {
        if (m_CategoryTabs->CurTabName() == tab) return rule;
    }
    return "";
}

void EnchantAllController::OnRuleBtnClick() {
    GlobalMenuManager::Instance()->Open("RuleUIView", Localizer::GetString(GetCurRuleId()));
}

void EnchantAllController::OpenWhenSaved(const std::string& view) {
    // The view is captured by value, since the callback may run after the reference has gone. The
    // callback ignores its argument, so either result opens the view.
    EnchantCache::Instance().Save(*m_EnchantSave, {this, [view](bool) { GlobalMenuManager::Instance()->Open(view); }});
}

void EnchantAllController::OnCloseClick() {
    EnchantCache::Instance().Save(*m_EnchantSave, {this, [this](bool) { Close(); }});
}

}  // namespace game
