#include "dungeon/cinematics/Dialogue.h"

#include "engine/base/Describe.h"

#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(Dialogue, dialogueData)
DESCRIBE_MEMBERS(DialogueModel, dialogueData)

namespace {

struct State {
    std::shared_ptr<const Dialogue::DialogueData> active;
    Dialogue::InteractionStartDelegate onStart;
    Dialogue::InteractionEndDelegate onEnd;
};
Global<State> state;

}  // namespace

void Dialogue::Play(const DialogueData&) {
    throw std::logic_error("not written yet");
}

void Dialogue::Stop() {
    throw std::logic_error("not written yet");
}

void Dialogue::Update() {
    throw std::logic_error("not written yet");
}

const Dialogue::DialogueData* Dialogue::GetActiveDialogue() {
    return state->active.get();
}

Interaction* Dialogue::GetActiveInteraction() {
    return state->active ? &GetInteraction() : nullptr;
}

Interaction& Dialogue::GetInteraction() {
    throw std::logic_error("not written yet");
}

void Dialogue::CreateDialogueHUD() {
    throw std::logic_error("not written yet");
}

void Dialogue::AddStartCallback(const InteractionStartDelegate& callback) {
    state->onStart.Remove(callback);
    state->onStart.Add(callback);
}

void Dialogue::RemoveStartCallback(const InteractionStartDelegate& callback) {
    state->onStart.Remove(callback);
}

void Dialogue::AddEndCallback(const InteractionEndDelegate& callback) {
    state->onEnd.Remove(callback);
    state->onEnd.Add(callback);
}

void Dialogue::RemoveEndCallback(const InteractionEndDelegate& callback) {
    state->onEnd.Remove(callback);
}

void Dialogue::EnterParticipantsToDialogue() {
    throw std::logic_error("not written yet");
}

void Dialogue::TriggerEndAnimations() {
    throw std::logic_error("not written yet");
}

}  // namespace game
