/*
 * Answers the requests that move the player between the mainland, campaigns and cities. The
 * handlers only read the request and pass it on to the functions for play states, which build the
 * reply. Ordinary and alliance campaigns share Enter and Leave, so a change there affects both.
 */
#include "core/json/Dot.h"
#include "practice/Handler.h"
#include "practice/PlayStates.h"

namespace practice {

namespace {

using namespace QZ;

Table Enter(const Table& request, const Table& player) {
    return EnterCampaign(player, Dot::String("campaignName", request, ""));
}

Table Leave(const Table&, const Table& player) {
    return ReturnToLand(player);
}

const Handler transfer("/scenes/mainland/transfer", [](const Table& request, const Table& player) {
    return EnterLand(player, Dot::String("toScene", request, ""), Dot::String("toPos", request, ""));
});

const Handler createCampaign("/scenes/campaign/create_campaign", [](const Table& request, const Table&) -> Table {
    const Value session = ReadSession(Dot::String("campaignName", request, ""));
    // A session that can't be read is refused here, so the client never gets an empty "campaigns".
    if (!session) return Handler::Refuse("This campaign has no scene");
    return {{"campaigns", session}};
});

const Handler enterCampaign("/scenes/campaign/enterCampaign", Enter);
const Handler enterAllianceCampaign("/allianceCampaign/enterCampaign", Enter);
const Handler quitCampaign("/scenes/campaign/quitCampaign", Leave);
const Handler quitAllianceCampaign("/allianceCampaign/leaveCampaign", Leave);
const Handler leaveCity("/buildings/leaveCity", Leave);

const Handler getPlayState("/playstate/getPlayState", [](const Table&, const Table& player) -> Table {
    const std::string state = Dot::String("playstate.state", player, "");
    if (state == "MainLand") return ReturnToLand(player);
    if (state == "Campaign") return ContinueCampaign(player);
    // Any other state, such as a running battle, is sent back as it is stored, while the two above
    // are built anew.
    return {{"playstate", player["playstate"]}};
});

}  // namespace

}  // namespace practice
