/*
 * Introduces one character on top of a paused battle. When the screen is put on the stack, it
 * looks up the hero by the parameter's id and fills in the texts and the model. When it is
 * removed, it releases the character, runs the callback that resumes the battle and then destroys
 * itself.
 */
#include "features/battle/CombatLobbyUI.h"

#include "characters/views/UI3DLobby.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CombatLobbyUI, lobbyTexture, displayNameLabel, descriptionLabel, Close)

Task CombatLobbyUI::OnAddToStack() {
    co_await Super::OnAddToStack();
    const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(Dot::Integer("Id", mParam, 0));
    if (!hero) co_return;
    displayNameLabel->SetText(hero->name);
    descriptionLabel->SetText(hero->memo);
    CreateModel(hero->model_name);
}

void CombatLobbyUI::CreateModel(const std::string& modelName) {
    // An unchanged name skips the loading, so a repeated call only makes the scene object active
    // again.
    if (!modelName.empty() && modelName != ModelName) {
        ModelName = modelName;
        if (!Lobby) Lobby = UI3DLobby::Create(*lobbyTexture);
        if (Lobby) Lobby->SetVariantName(ModelName);
    }
    if (Lobby) Lobby->GetSceneObject().SetActive(true);
}

Task CombatLobbyUI::OnRemoveFromStack() {
    if (Lobby) Lobby->ReleaseCharacter();
    // The parameter is emptied before the callback runs, so the battle can't be resumed twice with
    // the same callback.
    const Value onClose = Dot::Find("OnClose", std::exchange(mParam, {}));
    if (const auto* resume = onClose.As<Action<>>()) (*resume)();
    DestroySelf();
    co_return;
}

}  // namespace game
