#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"

#include <array>

namespace engine {
class Label;
class Sprite;
class Widget;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// A reward that floats and sparkles until the player collects it.
class RewardItemController : public Component {
    DESCRIBE(RewardItemController, Component)
public:
    using onHideComplete = Delegate<void(SceneObject&)>;

    Ref<DynamicUISprite> itemIcon;
    Ref<Sprite> itemBorder;
    Ref<Label> itemDescription;
    Ref<Label> itemQuantity;

    // The arguments of SetItemData.
    Value target;
    std::string spriteName;
    std::string description;
    int32_t quantity = 0;
    bool isClicked = false;

    void SetItemData(const std::string& spriteName, const std::string& description, int32_t quantity,
                     const Value& target, const std::string& borderSp);
    /// Formats a number as "999", "1K", "2M" or "2B"; empty for 1.
    static std::string FormatQuantity(int32_t quantity);

    bool NeedFloating() const { return needFloating; }
    void SetNeedFloating(bool value);
    /// Adds the effect at the end of the frame, even if the object is hidden by then.
    void SpawnVFX(SceneObject* effect);
    void DestroyVFX();

    /// Collects the reward, if it is floating and sparkling. If there is a callback, the reward first shrinks;
    /// otherwise it disappears immediately.
    void HandleClick(const onHideComplete& onComplete = {});
    void HideIconAndLabel();
    void Hide();
    void OnHideComplete();

private:
    Task SpawnVFXImp(Ref<SceneObject> effect);
    std::array<Widget*, 4> GetParts() const;
    void Rest();

    bool needFloating = false;
    onHideComplete callback;
    Ref<SceneObject> vfxObj;
};

}  // namespace game
