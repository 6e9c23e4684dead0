/*
 * Renders a 3D character into a widget and lets other code steer it through two global delegates.
 * On creation the component subscribes to both and shows a first model, which SetCurModelName can
 * replace later. The 3D lobby is created with the first name and then reused.
 */
#include "features/guide/mask/UIWorkerLobby.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game {

DESCRIBE_MEMBERS(UIWorkerLobby, renderTo)

Delegate<void()>& UIWorkerLobby::PlayAnimAction() {
    static Global<Delegate<void()>> listeners;
    return *listeners;
}

Delegate<void(float)>& UIWorkerLobby::CharacterYRotate() {
    static Global<Delegate<void(float)>> listeners;
    return *listeners;
}

void UIWorkerLobby::OnCreated() {
    PlayAnimAction().Add(this, &UIWorkerLobby::ShowAni);
    CharacterYRotate().Add(this, &UIWorkerLobby::OnCharacterYRotate);
    SetCurModelName(BuddyAttributesManager::GetModelClass(0));
}

void UIWorkerLobby::SetCurModelName(const std::string& name) {
    mCurModelName = name;
    if (!mLobby) mLobby = UI3DLobby::Create(*renderTo);
    // Without a lobby the name is still stored, and the next call tries to create one again.
    if (!mLobby) return;
    mLobby->characterCreator->SyncLoad = true;
    mLobby->SetVariantName(name);
    mLobby->SetCameraPos(-0.05f, 1.45f, 0);
    mLobby->SetCameraSize(0.8f);
}

void UIWorkerLobby::ShowAni() {
    // The event may come before there is a lobby or a character.
    if (mLobby && mLobby->CurrentCharacter()) mLobby->ForceTransitionToAlternateIdle();
}

void UIWorkerLobby::OnCharacterYRotate(float y) {
    if (mLobby) mLobby->characterCreator->GetSceneObject().SetLocalAngles({0, y, 0});
}

}  // namespace game
