#pragma once

#include "engine/scene/Component.h"
#include "features/partners/TeamMemberData.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// A member of another player's team. In layouts, its name is FormationPartnerItem.
class FormationPartnerItem : public Component {
    DESCRIBE(FormationPartnerItem, Component)
public:
    Ref<Label> LevelLabel;
    Ref<Sprite> LevelAttrBGSprite;
    Ref<Sprite> AttrBGSprite;
    Ref<Sprite> QualityBorderSprite;
    Ref<DynamicUISprite> IconSprite;
    std::vector<Ref<Sprite>> StarList;
    Ref<Grid> StarUIGrid;
    /// The argument of the last Fill.
    OtherPlayerPartnerData PartnerData;

    virtual void Fill(const OtherPlayerPartnerData& data);
    void SetStarNum(int32_t star);
};

}  // namespace game
