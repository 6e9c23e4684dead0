#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Material.h"

namespace game {

/// A health bar in the world, which is emptied by its material's "_Cutoff". Until its art is loaded, it only stores
/// values.
class HealthBar3D : public Component {
    DESCRIBE(HealthBar3D, Component)
public:
    void SetHealthBarSide(bool isLeft);
    void SetMaxHp(int32_t value) { maxHp = value; }
    void SetCurrentHp(int32_t value) { currentHp = value; }
    int32_t MaxHP() const { return maxHp; }

    /// Called with the loaded art, an object with a child "HealthBarRenderer", which stays hidden until
    /// SetHealthBarData.
    void HealthBarDownload(const std::string& assetname, SceneObject* go, bool bSuccessed);
    void SetHealthBarData();
    void SetHealthBar();
    void DestroyHealthBar();

    void OnFrame() override;
    void OnDestroyed() override { DestroyHealthBar(); }

private:
    void SetEmptyShare(float share);
    Task StartHealthBarAnimation(float previousValue);

    Ref<SceneObject> healthBar;
    Ref<SceneObject> renderer;
    Ref<Material> material;
    bool isSet = false;
    /// The side's colour, until it was applied to the material.
    std::optional<Colour> dueColour;
    int32_t maxHp = 0;
    int32_t currentHp = 0;
    float emptyShare = 0;
    float targetShare = 0;
    TaskHandle animation;
};

/// Drives the "_Cutoff" of its renderer's material from a value that a template or an animation sets.
class HealthBarController : public Component {
    DESCRIBE(HealthBarController, Component)
public:
    float HealthPercentage = 1;

    void OnFrame() override;
};

/// Marks a group of buttons in a template.
class ButtonGroupController : public Component {
    DESCRIBE(ButtonGroupController, Component)
};

}  // namespace game
