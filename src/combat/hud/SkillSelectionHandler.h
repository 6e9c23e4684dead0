#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/TextureWidget.h"

#include <array>

namespace game {

/// Highlights the selected one of the scene's buttons "Skill0" to "Skill9", and shows the prompt "QTE". Any of them may
/// be missing. No screen has this component yet: a scene that does calls its methods by their names.
class SkillSelectionHandler : public Component {
    DESCRIBE(SkillSelectionHandler, Component)
public:
    static constexpr int kMaxCombatSkills = 10;

    struct SkillUpdate {
        int32_t skillIndex = -1;
        bool showQTE = false;
        bool qteActivated = false;

        static SkillUpdate Parse(const Value& info);
    };

    /// Takes the table that SkillUpdate::Parse reads.
    void OnSkillSelected(const Value& selection);
    void OnLocalPlayerAttacks();
    void OnPlayerDied();
    void OnQTEFinished() { HideQTE(); }
    void ShowQTE();
    void HideQTE();
    /// Sends "UpdateSkillSelection" to the scene's first state machine.
    void TriggerSkill();

    /// The texture of the first direct child that has one, or null.
    static TextureWidget* FindUITexture(const SceneObject& node);

    void OnStarted() override;

private:
    void Highlight(int skillIndex, const Colour& colour);

    Ref<SceneObject> m_qte;
    std::array<Ref<TextureWidget>, kMaxCombatSkills> m_uitextures;
};

}  // namespace game
