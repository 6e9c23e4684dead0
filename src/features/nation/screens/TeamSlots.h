#pragma once

#include "features/battle/formation/FormationPartnerItem.h"

namespace game {

struct HeroInfoTemplate;

inline constexpr int32_t kNationTeamSize = 4;

/// The partner at a position of a nation team, if any.
using NationSlot = std::optional<OtherPlayerPartnerData>;

/// The positions of all three nation teams, sorted by team.
std::vector<NationSlot> GetNationSlots();
OtherPlayerPartnerData DescribePartner(int32_t heroId, const HeroInfoTemplate& hero);

/// A partner's card that can also show an empty position.
class FormationPartnerItemEx : public FormationPartnerItem {
    DESCRIBE(FormationPartnerItemEx, FormationPartnerItem)
public:
    Ref<SceneObject> Container;
    Ref<SceneObject> EmptyGO;

    void Show(const NationSlot& data);
    NationSlot GetSlot() const { return Container->IsActive() ? NationSlot(PartnerData) : std::nullopt; }
};

}  // namespace game
