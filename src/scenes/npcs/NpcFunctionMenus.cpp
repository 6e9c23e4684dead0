/*
 * Shows an NPC's functions in two forms, a full menu with portrait and greeting, and a HUD panel
 * that appears on touch. Both hand their menu data to an NpcFunctions, fill their buttons from its
 * list, and ask MayOpen() before OpenFunc(). The button's slot is the index into that list, so
 * buttons and functions must keep the same order. Both raise InteractOverEvent when they end: the
 * menu as it leaves the stack, the panel when the player leaves its NPC.
 */
#include "scenes/npcs/NpcFunctionMenus.h"

#include "characters/control/PlayerController.h"
#include "characters/data/Catalogs.h"
#include "characters/data/CharacterModel.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/alliance/AllianceEscort.h"
#include "gamedata/templates/world/DialogueTemplateManager.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "scenes/SceneEvents.h"
#include "scenes/npcs/NpcFunctions.h"
#include "shell/events/EventManager.h"
#include "ui/common/textures/DialogueTextureCmp.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NpcFunctionMenuController, Npc_Name, Npc_Text, Npc_Icon, m_FuncObject, listFunIconBtn, OnFuncClick)
DESCRIBE_MEMBERS(NpcColliderUI, m_FuncObject, listFunIconBtn, icons, OnFuncClick)

static void ShowFunctions(const NpcFunctions& functions, SceneObject& container,
                          const std::vector<Ref<Button>>& buttons) {
    // With two functions and four buttons, the last two buttons are hidden. Functions beyond the
    // last button are not shown.
    container.SetActive(!functions.m_Functions.empty());
    for (size_t i = 0; i < buttons.size(); ++i) {
        SceneObject& button = buttons[i]->GetSceneObject();
        button.SetActive(i < functions.m_Functions.size());
        if (button.IsActive()) button.GetBelow<TextWidget>(Search::All)->SetText(functions.m_Functions[i].display_name);
    }
}

void NpcFunctionMenuController::SetMenuData(const Value& menuData) {
    // This must come first, as ShowNpc() reads the scene and NPC that it stores.
    functions.SetMenuData(menuData);
    ShowNpc();
    ShowFunctions(functions, *m_FuncObject, listFunIconBtn);
}

void NpcFunctionMenuController::ShowNpc() {
    const auto row = SceneTemplateManager::GetMainLandsNPCData(functions.scene, functions.npc);
    if (!row) return;
    Npc_Name->SetText(Replace(row->display_name, "/n", ""));
    const CharacterModel* model = CharacterCatalog::Instance().GetModel(row->encounter_prefab);
    // The portrait's name gets the suffix "_Half"; a missing model or an empty name falls back to
    // a fixed picture.
    Npc_Icon->SetSpriteName(model && !model->portraitName.empty() ? model->portraitName + "_Half"
                                                                  : "Header_Zimei_Half");
    const auto greeting = DialogueTemplateManager::Instance().GetDialogueData(row->dialogue_id);
    // The greeting is the first step of the NPC's dialogue. Without one, the text widget keeps
    // what it had.
    if (greeting && !greeting->Steps.empty() && greeting->Steps[0]) Npc_Text->SetText(greeting->Steps[0]->Context);
}

void NpcFunctionMenuController::OnFuncClick(int slot) {
    // A refused function leaves the menu open, with the message from MayOpen() if there is one.
    // Otherwise the menu closes before the function opens.
    if (!functions.MayOpen(slot)) return;
    Close();
    functions.OpenFunc(slot);
}

bool NpcFunctionMenuController::OnBackKey() {
    Close();
    return true;
}

void NpcFunctionMenuController::OnCollisionExitDo(const std::string& npcName) {
    // Leaving some other NPC must not close this menu.
    if (npcName == functions.npc) Close();
}

Task NpcFunctionMenuController::OnRemoveFromStack() {
    // Raised here rather than in the handlers, so that the back key, a chosen function and leaving
    // the NPC all end the interaction in the same way.
    EventManager::Raise(InteractOverEvent{});
    DestroySelf();
    co_return;
}

void NpcColliderUI::OnCreated() {
    // These are added on creation, not in OnEnabled(), because the panel switches its own object
    // off and must still hear of the next touch.
    PlayerController::onCollisionOpen().Add(this, &NpcColliderUI::OnCollisionOpen);
    PlayerController::onCollisionExit().Add(this, &NpcColliderUI::OnCollisionExitDo);
    GetSceneObject().SetActive(false);
}

void NpcColliderUI::OnEnabled() {
    GameDataLumoxManager::Instance().RegisterListener(AllianceEscort::dartDataId, {this, &NpcColliderUI::OnEscort});
}

void NpcColliderUI::OnDisabled() {
    // The path and the handler must match those given in OnEnabled() for the listener to be found.
    GameDataLumoxManager::Instance().UnRegisterListener(AllianceEscort::dartDataId, {this, &NpcColliderUI::OnEscort});
}

/// Goods that are delivered can't be delivered again.
void NpcColliderUI::OnEscort(const std::string&, INodeData&) {
    // Empty data keeps the NPC and scene but builds the list anew, so "DeliveryDart" drops out
    // once the cart is no longer under way.
    SetMenuData({});
}

// An empty name means that the function has no picture, and SetMenuData() then hides the icon.
static std::string GetIcon(const FuncTemplate& function) {
    constexpr int32_t kArena = 10018;
    constexpr int32_t kLadder = 10031;
    if (function.id == kArena) return "Maininterface_Icons_Jiaodouchang_Nor";
    return function.id == kLadder ? "Maininterface_Icons_Paiming_Nor" : "";
}

void NpcColliderUI::SetMenuData(const Value& menuData) {
    functions.SetMenuData(menuData);
    ShowFunctions(functions, *m_FuncObject, listFunIconBtn);
    // The loop stops at the shorter list; icons past it sit on buttons that ShowFunctions() has
    // hidden.
    for (size_t i = 0; i < std::min(icons.size(), functions.m_Functions.size()); ++i) {
        const std::string icon = GetIcon(functions.m_Functions[i]);
        icons[i]->GetSceneObject().SetActive(!icon.empty());
        icons[i]->SetSpriteName(icon);
    }
}

void NpcColliderUI::OnFuncClick(int slot) {
    // Unlike the menu, the panel stays up after a function is opened.
    if (functions.MayOpen(slot)) functions.OpenFunc(slot);
}

void NpcColliderUI::OnCollisionOpen(const Table& data) {
    GetSceneObject().SetActive(true);
    SetMenuData(data);
}

void NpcColliderUI::OnCollisionExitDo(const std::string& npcName) {
    if (npcName != functions.npc) return;
    GetSceneObject().SetActive(false);
    EventManager::Raise(InteractOverEvent{});
}

}  // namespace game
