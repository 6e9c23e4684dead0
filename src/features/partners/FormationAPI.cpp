/*
 * Sends the player's changes to teams, and queries about other players, to the server. Each method
 * packs its arguments into a table of named fields and posts it, and the reply goes to the
 * caller's handler. No local team data is changed here, so a screen has to update from the reply.
 */
#include "features/partners/FormationAPI.h"

#include "features/partners/SmallPartnerPacketRule.h"

namespace game {

using namespace SmallPartnerPacketRule;

void FormationAPI::RequestSwitchTeam(const std::string& teamName, const DataHandler& dataHandler) {
    Post(PARTNER_REQUEST_SWITCH_TEAM, {{"teamName", teamName}}, dataHandler);
}

void FormationAPI::RequestDragHeroToFormationPos(int32_t heroId, const std::string& teamName, int32_t formationPos,
                                                 const DataHandler& dataHandler) {
    const Table fields{{"heroId", heroId}, {"teamName", teamName}, {"formationPos", formationPos}};
    Post(PARTNER_REQUEST_DRAG_HERO, fields, dataHandler);
}

void FormationAPI::RequestDragHeroToOtherTeam(int32_t fromHeroId, const std::string& fromTeamName,
                                              int32_t fromFormationPos, int32_t toHeroId, const std::string& toTeamName,
                                              int32_t toFormationPos, const DataHandler& dataHandler) {
    const Table fields{
        {"fromHeroId", fromHeroId}, {"fromTeamName", fromTeamName}, {"fromFormationPos", fromFormationPos},
        {"toHeroId", toHeroId},     {"toTeamName", toTeamName},     {"toFormationPos", toFormationPos}};
    Post("/team/switchHeros", fields, dataHandler);
}

void FormationAPI::RemoveHeroFromFormation(int32_t heroId, const std::string& teamName,
                                           const DataHandler& dataHandler) {
    Post(PARTNER_REQUEST_REMOVE_HERO, {{"heroId", heroId}, {"teamName", teamName}}, dataHandler);
}

// OtherPlayerDataUtil posts to the same path, but also asks for equipment and caches the reply.
// Here the handler receives the reply and nothing is cached by this method.
void FormationAPI::RequestOtherPlayerData(int64_t playerUid, const std::string& type, const std::string& dataType,
                                          const Table& data, const DataHandler& dataHandler) {
    const Table fields{{"uid", playerUid}, {"type", type}, {"data_type", dataType}, {"data", data}};
    Post(REQUEST_OTHER_PLAYER_DATA, fields, dataHandler);
}

}  // namespace game
