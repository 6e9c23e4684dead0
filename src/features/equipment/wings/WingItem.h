/*
 * Declares a list row that shows one wing and passes itself to its owner's delegate when tapped,
 * so one handler can serve many rows.
 */
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/wings/WingList.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// A wing in the list of the wing screen.
class WingItem : public Component {
    DESCRIBE(WingItem, Component)
public:
    Ref<Label> NameLabel, LevelLabel, StateLabel;
    Ref<Sprite> FrameSprite;
    Ref<DynamicUISprite> Icon;
    Ref<SceneObject> SelectedObject, UnGotObject;
    Colour UnGotColor{0.5f, 0.5f, 0.5f, 1};
    WingPtr Data;
    Delegate<void(WingItem*)> onClick;

    // Doesn't touch SelectedObject: a reused row keeps its selection mark until SetSelected or
    // ClearState changes it.
    void ShowUI(const WingPtr& data);
    void SetSelected(bool isSelected) { SelectedObject->SetActive(isSelected); }
    void ClearState();
    void OnItemClick() { onClick(this); }
};

}  // namespace game
