#pragma once

#include "features/battle/formation/FormationPartnerItem.h"

namespace game {

struct HeroInfoTemplate;

inline constexpr int32_t kNationTeamSize = 4;

/// A position of a nation team; none if it is empty.
using NationSlot = std::optional<OtherPlayerPartnerData>;

/// The positions of the three nation teams, one team after the other.
std::vector<NationSlot> GetNationSlots();
OtherPlayerPartnerData DescribePartner(int32_t heroId, const HeroInfoTemplate& hero);

/// A partner's card that has an empty look.
class FormationPartnerItemEx : public FormationPartnerItem {
    DESCRIBE(FormationPartnerItemEx, FormationPartnerItem)
public:
    Ref<SceneObject> Container;
    Ref<SceneObject> EmptyGO;

    void Show(const NationSlot& data);
    NationSlot GetSlot() const { return Container->IsActive() ? NationSlot(PartnerData) : std::nullopt; }
};

}  // namespace game
