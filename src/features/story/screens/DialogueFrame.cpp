/*
 * Shows a single dialogue step and reports its end through onFinish. Play picks the speaker's
 * frame and, for a hero, a 3D model. A tap, the step's time or a skip then leads to Finish, which
 * hides the step before it calls back. One lobby is kept between steps and goes with Clear.
 */
#include "features/story/screens/DialogueFrame.h"

#include "characters/views/UI3DLobby.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/story/DialogueDataFrame.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"

namespace game {

DESCRIBE_MEMBERS(DialogueFrame, m_Left, m_Right, m_Middle, m_Container, OnJumpClick)

void DialogueFrame::Play(const DialogueStepData& step) {
    m_State = true;
    // A StayTime of 0 means no limit: the step then waits for a tap.
    secondsLeft = step.StayTime != 0 ? std::optional<float>(step.StayTime) : std::nullopt;
    try {
        ShowStep(step);
    } catch (...) {
        // A step that can't be shown counts as ended, so the dialogue goes on instead of getting
        // stuck.
        LogCaught("a step of a dialogue");
        Finish();
    }
}

void DialogueFrame::ShowStep(const DialogueStepData& step) {
    DialogueDataFrame& shown = step.Layout == 0 ? *m_Middle : step.Layout == 1 ? *m_Left : *m_Right;
    for (const auto& frame : {m_Left, m_Right, m_Middle}) frame->GetSceneObject().SetActive(frame.Get() == &shown);
    m_Container->SetActive(true);
    if (step.Layout != 0) {
        const bool hasModel = !DialogueDataFrame::HasPortrait(step) && CreateBuddyModel(shown, step);
        shown.lobbyTexture->SetEnabled(hasModel);
    }
    shown.Play(step);
}

bool DialogueFrame::CreateBuddyModel(DialogueDataFrame& frame, const DialogueStepData& step) {
    constexpr int kCharacterPoolSize = 10;
    // Players speak in the shape of the hero that they have chosen.
    const bool isPlayer = step.SpeakName == "#name";
    const std::string icon = isPlayer ? QZ::Dot::String("character_id", GetPlayerData(), step.Icon) : step.Icon;
    const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(icon);
    if (!hero) {
        QZ::Debug::LogError("No Character for id = {0}", icon);
        return false;
    }
    // The same hero on the same side keeps the model that is already there. Lobby is asked first,
    // so a failed creation is tried again at the next step.
    if (Lobby && hero->model_name == ModelName && step.Layout == Layout) return true;
    ModelName = hero->model_name;
    Layout = step.Layout;

    if (!Lobby) {
        Lobby = UI3DLobby::Create(*frame.lobbyTexture);
        if (!Lobby) return false;
        // Not a child of this speaker's frame, so that it isn't rotated or hidden with that.
        Lobby->GetSceneObject().SetParent(&GetSceneObject(), false);
        Lobby->CharacterPoolSize = kCharacterPoolSize;
    }
    Lobby->SetVariantName(ModelName);
    // With a size of 0, the camera would show nothing, so the lobby's default is kept.
    if (const auto& camera = step.LobbyCamera; camera && camera->Size > 0) {
        Lobby->SetCameraPos(camera->Position.x, camera->Position.y, camera->Position.z);
        Lobby->SetCameraRot(camera->Rotation.x, camera->Rotation.y, camera->Rotation.z);
        Lobby->SetCameraMode(camera->Size, camera->Orthographic);
    }
    frame.PlaceModel(ModelName, Layout);
    Lobby->SetConnectorTexture(frame.lobbyTexture.Get());
    return true;
}

void DialogueFrame::OnFrame() {
    if (!secondsLeft) return;
    *secondsLeft -= GetClock().delta;
    // Also ends a timed step that was tapped, since OnClick only clears m_State for those.
    if (!m_State || *secondsLeft <= 0) Finish();
}

void DialogueFrame::OnClick() {
    // The exchange lets only the first tap on a step count.
    if (std::exchange(m_State, false) && !secondsLeft) Finish();
}

void DialogueFrame::OnJumpClick() {
    if (!m_State) return;
    // Must come before Finish, whose onFinish may otherwise go on to the next step.
    onSkip();
    Finish();
}

void DialogueFrame::HideStep() {
    m_State = false;
    secondsLeft.reset();
    for (const auto& frame : {m_Left, m_Right, m_Middle}) frame->Finish();
    m_Container->SetActive(false);
}

void DialogueFrame::Finish() {
    // Hides first, because onFinish may play the next step, which would then be hidden again.
    HideStep();
    onFinish();
}

void DialogueFrame::Clear() {
    HideStep();
    if (Lobby) Destroy(&Lobby->GetSceneObject());
    Lobby = nullptr;
}

}  // namespace game
