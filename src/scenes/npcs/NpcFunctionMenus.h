#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "scenes/npcs/NpcFunctions.h"
#include "ui/framework/stack/IBackKeyHandler.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Sprite;
class TextWidget;
}  // namespace engine

namespace game {

class DialogueTextureCmp;
class INodeData;

/// An NPC's portrait, greeting and functions: the view "NpcFuncMenu". See NpcFunctions for its menu data.
class NpcFunctionMenuController : public UIController, public IBackKeyHandler {
    DESCRIBE(NpcFunctionMenuController, UIController)
public:
    Ref<TextWidget> Npc_Name;
    Ref<TextWidget> Npc_Text;
    Ref<DialogueTextureCmp> Npc_Icon;
    /// Hidden when there are no functions.
    Ref<SceneObject> m_FuncObject;
    std::vector<Ref<Button>> listFunIconBtn;

    void OnFuncClick(int slot);
    void OnCollisionExitDo(const std::string& npcName);

    bool CanAutoBackstack() const override { return false; }
    /// Without this, the back key would offer to leave the game.
    bool OnBackKey() override;
    void SetMenuData(const Value& menuData) override;
    Task OnRemoveFromStack() override;

private:
    void ShowNpc();

    NpcFunctions functions;
};

/// The same functions as a panel of the HUD, while the player touches the NPC.
class NpcColliderUI : public Component {
    DESCRIBE(NpcColliderUI, Component)
public:
    Ref<SceneObject> m_FuncObject;
    std::vector<Ref<Button>> listFunIconBtn;
    /// On the buttons, for the functions that have a picture of their own.
    std::vector<Ref<Sprite>> icons;

    void SetMenuData(const Value& menuData);
    void OnFuncClick(int slot);
    void OnCollisionOpen(const Table& data);
    void OnCollisionExitDo(const std::string& npcName);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnEscort(const std::string& path, INodeData& info);

    NpcFunctions functions;
};

}  // namespace game
