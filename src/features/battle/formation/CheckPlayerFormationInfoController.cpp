/*
 * Shows another player's profile and team. SetMenuData fills in the profile at once from the
 * parameter and requests the team with the other four values; the answer arrives in
 * ShowFormationInfo, which builds one item for each partner. The first partner uses the template
 * item itself, and the others use clones of it.
 */
#include "features/battle/formation/CheckPlayerFormationInfoController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "features/battle/formation/FormationPartnerItem.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/common/util/ZVUIUtil.h"

#include <algorithm>

namespace game {

using namespace QZ;

using namespace SmallPartnerPacketRule;

DESCRIBE_MEMBERS(CheckPlayerFormationInfoController, PlayerIconSprite, NameLabel, LevelLabel, AllianceNameLabel,
                 PartnerRoot, PartnerItemTemplate)

static constexpr size_t kFormationPlaces = 6;

void CheckPlayerFormationInfoController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    ShowMainInfo(Dot::Find("mainData", param));
    // The callback is bound to this screen. Until it is called, the screen shows just the main
    // data.
    ZVFormationDataManager::Instance().GetOtherPlayerData(
        Dot::Long(REQUEST_OTHER_PLAYER_DATA_PARAM0, param, 0), Dot::String(REQUEST_OTHER_PLAYER_DATA_PARAM1, param, ""),
        Dot::String(REQUEST_OTHER_PLAYER_DATA_PARAM2, param, ""), Dot::Object(REQUEST_OTHER_PLAYER_DATA_PARAM3, param),
        {this, &CheckPlayerFormationInfoController::ShowFormationInfo});
}

void CheckPlayerFormationInfoController::ShowMainInfo(const Value& mainData) {
    PlayerIconSprite->SetSpriteName(Dot::String("icon", mainData, ""));
    ZVUIUtil::SetText(NameLabel.Get(), Dot::String("name", mainData, ""));
    ZVUIUtil::SetText(LevelLabel.Get(), ToText(Dot::Integer("level", mainData, 0)));
    ZVUIUtil::SetText(AllianceNameLabel.Get(), Dot::String("allianceName", mainData, ""));
}

void CheckPlayerFormationInfoController::ShowFormationInfo(const ZVFormationDataManager::OtherTeam& partners) {
    // Without a team, the items stay as they are, and the template isn't activated.
    if (!partners || partners->empty()) return;
    SceneObject& first = PartnerItemTemplate->GetSceneObject();
    for (SceneObject* item : PartnerRoot->GetChildren()) {
        // Items of an earlier answer are removed, but the template has to survive, because it is
        // filled and cloned again below.
        if (item != &first) Destroy(item);
    }
    first.SetActive(true);
    PartnerItemTemplate->Fill(partners->front());
    // Starts at 1 because the template already shows partner 0. With eight partners the limit is
    // 6, so five copies are made and the last two partners are left out.
    for (size_t i = 1; i < std::min(partners->size(), kFormationPlaces); ++i) {
        SceneObject& copy = Clone(first, PartnerRoot.Get());
        copy.SetName(ToText(i));
        copy.Get<FormationPartnerItem>()->Fill((*partners)[i]);
    }
    // The grid can arrange the items only after all copies have been added.
    if (auto* grid = PartnerRoot->Get<Grid>()) grid->Reposition();
}

Task CheckPlayerFormationInfoController::OnRemoveFromStack() {
    // The base class finishes its removal first, since the screen is destroyed right after it.
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

}  // namespace game
