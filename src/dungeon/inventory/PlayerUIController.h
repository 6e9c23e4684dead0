#pragma once

#include "characters/data/CharacterModel.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

class CharacterRecord;

/// Shows a character on a screen, with the equipment of its record. The object also needs an InventoryComponent.
class PlayerUIController : public BaseComponent {
    DESCRIBE(PlayerUIController, BaseComponent)
public:
    /// Replaces the character that was shown before. For an unknown class nothing is shown.
    void SetPlayerUI(CharacterRecord& characterRecord);

    game::CharacterModel* CharacterModel() const { return _characterModel.Get(); }
    /// The figure on the screen, or null.
    SceneObject* SkinnedRigPrefab() const { return _skinnedRigPrefabInstance.Get(); }

private:
    SceneObject* CreateFigure(const std::string& templateName);

    Ref<game::CharacterModel> _characterModel;
    Ref<SceneObject> _skinnedRigPrefabInstance;
};

}  // namespace game
