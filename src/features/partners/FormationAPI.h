/*
 * Declares the requests for editing teams and for looking at other players. They return nothing;
 * the outcome arrives through the data handler.
 */
#pragma once

#include "service/LumoxAPI.h"

#include <string>

namespace game {

class FormationAPI : public QZ::Lumox::LumoxAPI {
public:
    void RequestSwitchTeam(const std::string& teamName, const DataHandler& dataHandler);
    void RequestDragHeroToFormationPos(int32_t heroId, const std::string& teamName, int32_t formationPos,
                                       const DataHandler& dataHandler);
    // The hero, team and position of the source come first, then those of the target. Ids and
    // positions are both int32_t, so the compiler won't notice if they are swapped.
    void RequestDragHeroToOtherTeam(int32_t fromHeroId, const std::string& fromTeamName, int32_t fromFormationPos,
                                    int32_t toHeroId, const std::string& toTeamName, int32_t toFormationPos,
                                    const DataHandler& dataHandler);
    void RemoveHeroFromFormation(int32_t heroId, const std::string& teamName, const DataHandler& dataHandler);
    void RequestOtherPlayerData(int64_t playerUid, const std::string& type, const std::string& dataType,
                                const Table& data, const DataHandler& dataHandler);
};

}  // namespace game
