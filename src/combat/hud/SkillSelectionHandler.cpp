/*
 * Colours the skill buttons and switches the QTE prompt in answer to combat events. OnStarted
 * looks up the scene objects once and keeps them, with null for a missing one, so each later use
 * checks first. Selection, attack and death then work on these stored references.
 */
#include "combat/hud/SkillSelectionHandler.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "engine/scene/World.h"

namespace game {

DESCRIBE_MEMBERS(SkillSelectionHandler, TriggerSkill, OnSkillSelected, OnLocalPlayerAttacks, OnPlayerDied,
                 OnQTEFinished, ShowQTE, HideQTE)

SkillSelectionHandler::SkillUpdate SkillSelectionHandler::SkillUpdate::Parse(const Value& info) {
    // A missing index becomes -1, which matches no button, so all of them turn white.
    return {QZ::Dot::Integer("skillIndex", info, -1), QZ::Dot::Bool("showQTE", info, false),
            QZ::Dot::Bool("qteActivated", info, false)};
}

void SkillSelectionHandler::OnStarted() {
    m_qte = SceneObject::FindInScene("QTE");
    for (int i = 0; i < kMaxCombatSkills; ++i) {
        // Slot i belongs to "Skill" plus i, even if other buttons are missing, so a skill index
        // can be used directly.
        if (const SceneObject* button = SceneObject::FindInScene("Skill" + std::to_string(i)))
            m_uitextures[i] = FindUITexture(*button);
    }
    HideQTE();
}

TextureWidget* SkillSelectionHandler::FindUITexture(const SceneObject& node) {
    for (const SceneObject* child : node.GetChildren()) {
        if (auto* texture = child->Get<TextureWidget>()) return texture;
    }
    return nullptr;
}

void SkillSelectionHandler::Highlight(int skillIndex, const Colour& colour) {
    for (int i = 0; i < kMaxCombatSkills; ++i) {
        // Whitening all the others also removes the previous highlight. Index 3 colours the
        // texture of "Skill3" alone.
        if (m_uitextures[i]) m_uitextures[i]->SetColour(i == skillIndex ? colour : Colour::white);
    }
}

void SkillSelectionHandler::OnSkillSelected(const Value& selection) {
    const SkillUpdate update = SkillUpdate::Parse(selection);
    Highlight(update.skillIndex, update.qteActivated ? Colour::green : Colour::yellow);
    // A false value leaves the prompt as it is; hiding it is left to the other events.
    if (update.showQTE) ShowQTE();
}

void SkillSelectionHandler::OnLocalPlayerAttacks() {
    Highlight(-1, Colour::white);
    HideQTE();
}

void SkillSelectionHandler::OnPlayerDied() {
    for (const auto& texture : m_uitextures) {
        // The texture sits on a direct child of the button, so its parent is the button itself and
        // the whole button disappears.
        if (texture) texture->GetSceneObject().GetParent()->SetActive(false);
    }
    HideQTE();
}

void SkillSelectionHandler::ShowQTE() {
    if (m_qte) m_qte->SetActive(true);
}

void SkillSelectionHandler::HideQTE() {
    if (m_qte) m_qte->SetActive(false);
}

void SkillSelectionHandler::TriggerSkill() {
    const auto machines = World::Get().GetAll<StateMachine>();
    // Without a state machine the call does nothing.
    if (!machines.empty()) machines[0]->SendEvent("UpdateSkillSelection");
}

}  // namespace game
