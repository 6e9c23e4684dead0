/*
 * Fades a panel over the screen and, on request, the regular HUD with it. The two fade methods
 * only start the fader, which OnFrame advances.
 */
#include "dungeon/hud/story/OpaqueScreenHUDLogic.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(OpaqueScreenHUDLogic, screenBlocker)

static Global<Ref<OpaqueScreenHUDLogic>> instance;

OpaqueScreenHUDLogic* OpaqueScreenHUDLogic::Instance() {
    return instance->Get();
}

void OpaqueScreenHUDLogic::OnStarted() {
    *instance = this;
}

void OpaqueScreenHUDLogic::OnEnabled() {
    // Each enabling binds a new fader to the panel, which drops the state of the old one.
    _fader = SpriteFader(screenBlocker.Get());
}

static void ShowHUD(bool show, float fadeTime) {
    if (auto* ui = UIHierarchyHelper::Instance()) ui->ShowRegularHUD(show, fadeTime);
}

void OpaqueScreenHUDLogic::FadeToOpaque(float time, bool turnOffHUD) {
    _fader.FadeToOpaque(time);
    // The HUD gets the time that the fader reports once started, so both finish together.
    if (turnOffHUD) ShowHUD(false, _fader.CalculateFadeTimeRemaining());
}

void OpaqueScreenHUDLogic::FadeToTransparent(float time, bool turnOnHUD) {
    _fader.FadeToTransparent(time);
    if (turnOnHUD) ShowHUD(true, _fader.CalculateFadeTimeRemaining());
}

}  // namespace game
