/*
 * Fills two slots of one 3D picture, the player's and the opponent's, and outlines each model in
 * its side's colour. A side bundles its slot, outline, placeholder, name and refresh task, so both
 * go through the same code. A new name destroys the old model, starts a load and then a task that
 * waits for it, sets the pose and hands the model to the outline. Names outlive the models:
 * disabling releases the models, and enabling builds them again from the names.
 */
#include "characters/views/UI3DVsLobby.h"

#include "characters/views/UI3DLobby.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "render/post/OutlinePostEffectCmdBuffer.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

DESCRIBE_MEMBERS(UI3DVsLobby, characterCreator, otherCharaacterCreator, renderSettings, shader, outlineShader,
                 selfHeroNameLabel, otherHeroNameLabel, selfHeroTypeSpt, otherHeroTypeSpt, selfMoveState,
                 otherMoveState)

void UI3DVsLobby::OnCreated() {
    // MakeSide uses lobbyCamera, so the base class has to be set up first.
    Super::OnCreated();
    own = MakeSide(characterCreator, {42 / 255.f, 146 / 255.f, 1, 1});
    other = MakeSide(otherCharaacterCreator, Colour::red);
    for (const auto& label : {selfHeroNameLabel, otherHeroNameLabel}) ZVUIUtil::SetText(label.Get(), "");
    for (const auto& icon : {selfHeroTypeSpt, otherHeroTypeSpt}) {
        if (icon) icon->SetSpriteName("");
    }
}

UI3DVsLobby::Side UI3DVsLobby::MakeSide(const Ref<UIBuddy3DModelCreater>& slot, const Colour& outlineColour) {
    auto& outline = lobbyCamera->GetSceneObject().Add<OutlinePostEffectCmdBuffer>();
    outline.outLineColor = outlineColour;
    outline.shader = shader;
    outline.outlineShader = outlineShader;
    outline.samplerScale = 4.55f;
    outline.iteration = 7;
    outline.outLineStrength = 1;
    return {.slot = slot, .outline = &outline, .placeholder = &SceneObject::Create("NoModel", &GetSceneObject())};
}

void UI3DVsLobby::OnEnabled() {
    UI3DLobby::GetUI3DLight();
    Super::OnEnabled();
    for (Side* side : {&own, &other}) {
        if (!side->variantName.empty()) CreateCharacter(*side);
    }
}

void UI3DVsLobby::OnDisabled() {
    ReleaseCharacter();
    Super::OnDisabled();
}

Vec2 UI3DVsLobby::GetPictureSize() const {
    return Vec2(GetScreenSize().width, GetScreenSize().height);
}

void UI3DVsLobby::Connect() {
    // mConnected is read before the base call, so it still tells whether the view was connected
    // before.
    if (renderSettings && !mConnected) renderSettings->GetSceneObject().SetActive(true);
    Super::Connect();
}

void UI3DVsLobby::Disconnect() {
    if (renderSettings && mConnected) renderSettings->GetSceneObject().SetActive(false);
    Super::Disconnect();
}

void UI3DVsLobby::ReleaseCharacter() {
    for (const Side* side : {&own, &other}) {
        if (side->slot) side->slot->DestroyCharacter();
    }
    mScaled = true;
    mCurrent = nullptr;
}

void UI3DVsLobby::SetSideName(Side& side, const std::string& name) {
    if ((side.slot && side.slot->loading()) || name == side.variantName) return;
    side.variantName = name;
    // While the view is disabled the name is only stored; OnEnabled creates the model.
    if (IsActiveAndEnabled()) CreateCharacter(side);
}

void UI3DVsLobby::CreateCharacter(Side& side) {
    side.slot->DestroyCharacter();
    if (!side.variantName.empty()) {
        side.slot->ShowCharacter(true);
        // The name "Knight", for example, requests the variant "Knight-I".
        side.slot->CharacterVariantTemplate = side.variantName + "-I";
        side.slot->CreatCharacter(std::nullopt);
        mScaled = false;
    }
    // An older task would go on to refresh the same outline. The new one also runs for an empty
    // name, where it moves the outline to the placeholder.
    QZ::Coroutines::Stop(side.refresh);
    side.refresh = StartTask(WaitAvatarRefresh(&side));
}

Task UI3DVsLobby::WaitAvatarRefresh(Side* side) {
    const Ref slot = side->slot;
    while (slot->loading() || (slot->Avatar() && slot->Avatar()->GetToLoadCount() > 0)) co_await NextFrame();
    // Null after a failed load or a release; the outline then goes to the placeholder.
    SceneObject* model = slot->character();
    PlayMoveState(model, side == &own ? selfMoveState : otherMoveState);
    side->outline->RefreshTargetObject(model ? model : side->placeholder.Get());
}

}  // namespace game
