#pragma once

#include "engine/ui/widgets/TextureWidget.h"
#include "ui/framework/stack/UIController.h"
#include "ui/framework/view3d/ParticleSystemComponent.h"

#include <set>

namespace game {

/// One character's close-up. Its object is named after the character.
class SkillCinematicSettings : public Component {
    DESCRIBE(SkillCinematicSettings, Component)
public:
    Ref<TextureWidget> characterTex, skillTex;
    /// Seconds from opening to closing; with 0 or less the screen stays until somebody closes it.
    float duration = 0;
    Ref<ParticleSystemComponent> fx;
    std::string audioEventPrefix;

    const std::string& characterName() const { return GetName(); }
};

/// A short close-up before a skill: the character, the skill's name as a picture, an effect and a sound.
class SkillCinematicUI : public UIController {
    DESCRIBE(SkillCinematicUI, UIController)
public:
    Ref<TextureWidget> heroTex;
    Ref<ParticleSystemComponent> fx;
    std::vector<Ref<SkillCinematicSettings>> settings;
    /// The combat screen, over which the close-up is drawn; optional.
    Ref<UIController> hud;

    /// Calls back once, when the screen has closed.
    void Play(const std::string& characterName, const std::string& moveName, const Delegate<void()>& onClose);

    // All are empty without settings; those that name the move, also without a move.
    std::string CharacterTextureName() const;
    std::string MoveTextureName() const;
    std::string FxName() const;
    std::string AudioEventName() const;

    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnDestroyed() override;

private:
    SkillCinematicSettings* EnableSettings(const std::string& characterName) const;
    Task CloseAfter(float seconds);

    Ref<SkillCinematicSettings> current;
    std::string move;
    Delegate<void()> onClosed;
    std::set<std::string> toUnload;
};

}  // namespace game
