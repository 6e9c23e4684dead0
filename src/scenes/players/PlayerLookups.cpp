/*
 * Ties a player's body to that player's record in the game data, at "<scene type>.pl.<user id>",
 * so that changes there move the model and update what is shown above its head.
 * PlayerDataLookupSet finds the body below itself, adds the lookups and points them at the record;
 * Destroy undoes this so that the body can serve someone else. The lookups for name and state feed
 * the same name bar and describe it with the same helper.
 */
#include "scenes/players/PlayerLookups.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/headbars/HeadBarHud.h"
#include "characters/headbars/HeadBars2D.h"
#include "characters/headbars/TransferRobHeadBarHud.h"
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "characters/looks/lookups/PlayerFashionDataLookUp.h"
#include "characters/looks/lookups/PlayerWingDataLookup.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/stats/CombatTypes.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/PlayerData.h"
#include "playerdata/widgets/DataLookup.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/npcs/Placements.h"
#include "scenes/players/PlayerHeadBarHud.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(PlayerLocationDataLookup)
DESCRIBE_MEMBERS(PlayerNameDataLookup)
DESCRIBE_MEMBERS(PlayerStateDataLookup)
DESCRIBE_MEMBERS(PlayerDataLookupSet)

void PlayerLocationDataLookup::SetUserId(int64_t value) {
    userid = value;
    // SceneType goes into the path here, so it has to be set before this call.
    SetDefaultDataID(Format("{0}.pl.{1}", SceneType, userid));
}

void PlayerLocationDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const PlayerController* player = HasStarted() ? PlayerManager::GetPlayerController(userid) : nullptr;
    if (!player || player->IsLocal()) return;
    // Reads the whole record, whichever part has changed, because the time stamps and the
    // destination are needed together.
    const Value record = Dot::Find(DefaultDataID(), GetPlayerData());
    const int64_t now = Time::Now();
    // One recent stamp is enough. A missing stamp reads as 0 and so counts as old, which keeps a
    // stale destination from setting the model in motion.
    const bool isFresh = Dot::Long("pos_ts", record, 0) >= now - PosUpdateInterval ||
                         Dot::Long("dest_ts", record, 0) >= now - DestUpdateInterval;
    const auto destination = ReadPosition(Dot::String("dest", record, ""));
    // No order is given either if the text isn't a position or the player already stands exactly
    // there.
    if (!isFresh || !destination || *destination == player->GetSceneObject().GetPosition()) return;
    player->TargetingComponent()->SetMovementTargetNoRPC(destination, true);
}

/// The path of the record that contains a field.
static std::string GetRecordPath(const std::string& fieldPath) {
    // "mainlands.pl.7.un" becomes "mainlands.pl.7"; a path without a dot is returned whole.
    return fieldPath.substr(0, fieldPath.rfind('.'));
}

static Table DescribeNameBar(const std::string& recordPath) {
    // The dot makes the whole id count: for the local id 23, a record ending in ".123" doesn't
    // match.
    const bool isLocal = recordPath.ends_with("." + ToText(AllianceUtil::GetLocalUid()));
    return {{"TeamType", int32_t(eTeamId::Player)},
            {"PlayerType", int32_t(isLocal ? ePlayerType::LocalPlayer : ePlayerType::OtherPlayer)},
            {"RedName", Dot::Bool(recordPath + ".state.R", GetPlayerData(), false)}};
}

void PlayerNameDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    auto* bars = GetSceneObject().Get<HeadBars2D>();
    // An empty value keeps the name already shown. Without a bound id there is no path to derive
    // the record from.
    if (!bars || value.IsNone() || dataIDList.empty()) return;
    Table bar = DescribeNameBar(GetRecordPath(DefaultDataID()));
    bar.Set("Name", value.ToText());
    bars->SetBarHudState(eHeadBarHud::PlayerHeadBarHud, bar, true);
}

void PlayerStateDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    auto* bars = GetSceneObject().Get<HeadBars2D>();
    if (!bars || dataIDList.empty()) return;
    const Value state = Dot::Find(DefaultDataID(), GetPlayerData());
    bars->SetBarHudState(eHeadBarHud::FightStateHud, {}, Dot::Bool("F", state, false));
    // Carries no "Name": this only renews the colour, in case the red-name flag has changed.
    bars->SetBarHudState(eHeadBarHud::PlayerHeadBarHud, DescribeNameBar(GetRecordPath(DefaultDataID())), true);
    // A missing "TOR" reads as None, which hides the bar.
    const eDartState cart = Dot::Enum("TOR", state, eDartState::None);
    bars->SetBarHudState(eHeadBarHud::TransferOrRob, Table{{"state", int32_t(cart)}}, cart != eDartState::None);
}

void PlayerDataLookupSet::SetUserId(int64_t userid) {
    // The body is the object that carries the FXHelper. Without one nothing is bound, and
    // headBars2D and the looks stay as they are.
    const auto* effects = GetSceneObject().GetBelow<MoveEditor::FXHelper>(Search::All);
    if (!effects) return;
    SceneObject& body = effects->GetSceneObject();
    const std::string scenetype = SceneLogicManager::getMultyPlayerSceneType();
    const std::string record = Format("{0}.pl.{1}", scenetype, userid);
    // The body may still have components from an earlier user; GetOrAdd takes those over instead
    // of adding a second set.
    headBars2D = &body.GetOrAdd<HeadBars2D>();

    fashion = &body.GetOrAdd<PlayerFashionDataLookUp>();
    wings = &body.GetOrAdd<PlayerWingDataLookup>();
    equipment = &body.GetOrAdd<PlayerEquipmentDataLookup>();
    fashion->SceneType = wings->SceneType = equipment->SceneType = scenetype;
    fashion->UserId = userid;
    wings->SetUserId(userid);
    equipment->SetUserId(userid);
    // The player's own hero has neither a name nor a state above its head.
    if (AllianceUtil::IsLocalPlayer(userid)) return;

    auto& location = body.GetOrAdd<PlayerLocationDataLookup>();
    auto& name = body.GetOrAdd<PlayerNameDataLookup>();
    auto& state = body.GetOrAdd<PlayerStateDataLookup>();
    // Has to precede SetUserId, which builds the path from it.
    location.SceneType = scenetype;
    location.SetUserId(userid);
    // The bound field must lie directly below the record, since GetRecordPath cuts off just the
    // last part; the same goes for the state.
    name.SetDefaultDataID(record + ".un");
    state.SetDefaultDataID(record + ".state");
    // Remembered so that Destroy can release exactly these bindings.
    bound = {&location, &name, &state};
}

void PlayerDataLookupSet::Destroy() {
    // The exchange empties the list first, so a second call finds nothing to release. A lookup may
    // be gone by now, hence the test for null.
    for (const Ref<DataLookup>& lookup : std::exchange(bound, {})) {
        if (lookup) lookup->ClearRegisteredDataIDs();
    }
    // The next user of the body may be a miner, who has none of these looks. Forget them, since that user may have the
    // body when this component is destroyed.
    if (const auto look = std::exchange(fashion, nullptr)) look->UserId = 0;
    if (const auto look = std::exchange(wings, nullptr)) look->ForgetUser();
    if (const auto look = std::exchange(equipment, nullptr)) look->ForgetUser();
    // The bars belong to the body too, and would otherwise show this player's name and state over
    // its next user.
    if (headBars2D) headBars2D->ClearBars();
    headBars2D = nullptr;
}

}  // namespace game
