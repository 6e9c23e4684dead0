#pragma once

#include "core/Names.h"
#include "features/nation/NationBattleSyncData.h"

namespace game {

class CharacterVariant;

/// A fighter's object, which moves along a path of the battle map and leaves the battle at the end.
class NationBattleModelHelper : public Component {
    DESCRIBE(NationBattleModelHelper, Component)
public:
    /// The scale of the hero's model.
    Vec3 ModelScale{1};
    Vec3 ModelRotation{0};

    void SetData(std::shared_ptr<BattleCellData> data, const PathEntry& pathEntry);
    /// Returns the model to its pool, and destroys the fighter's object.
    void Dismiss();

    void OnEnabled() override;
    void OnLateFrame() override;

private:
    void InitModel(SceneObject* variantObj);
    void Place();

    std::shared_ptr<BattleCellData> cellData;
    PathEntry path;
    double secondsMarched = 0;
    Ref<CharacterVariant> variant;
};

}  // namespace game
