// Bodies that follow shortly.

#include "dungeon/levels/GameStateDungeon.h"
#include "dungeon/levels/GameStateStartLocalDungeon.h"
#include "dungeon/levels/Leaderboards.h"
#include "dungeon/levels/StatsCollector.h"
#include "dungeon/overworld/GameStateOverworld.h"
#include "dungeon/overworld/MultiplayerSession.h"
#include "dungeon/overworld/OverworldEnterLevel.h"
#include "dungeon/overworld/OverworldInfoHandler.h"
#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/overworld/PlayerProxyController.h"
#include "dungeon/overworld/SelectablePlayerComponent.h"
#include "dungeon/quests/QuestModel.h"
#include "dungeon/quests/QuestObjectiveModel.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "engine/base/Describe.h"

#include <stdexcept>

namespace game {

// Supplies a complete function body, braces included, so it stands straight after a signature,
// with a trailing const before it and no semicolon behind it. A body that only throws is valid for
// any return type, be it a reference, a value or void, since control never reaches its end. A call
// compiles and links but ends in std::logic_error when it runs. Functions that return Task are
// plain functions here, because the body has no co_await or co_return: the exception leaves the
// call itself, before there is a Task to wait for.
#define NOT_WRITTEN                                \
    {                                              \
        throw std::logic_error("not written yet"); \
    }

// The list names fields declared in the header, so a renamed field has to be renamed here too. In
// the lines below, a signature often starts behind the previous NOT_WRITTEN and can break across
// lines, so read from one NOT_WRITTEN to the next: the const at the end of the line with
// GetOverworldPlayerInfo(Id) belongs to the return type of the overload after it. The Instance
// functions throw as well, so a call such as PartyHandler::Instance().LeaveParty() fails with
// these bodies in Instance, before it gets to LeaveParty.
DESCRIBE_MEMBERS(OverworldEnterLevel, dungeonGroup, successResetPoint, failureResetPoint, hideDisplayName,
                 questCompletionRequired, questObjectiveCompletionRequired)
bool OverworldEnterLevel::HaveQuestPreRequisitesBeenMet() const NOT_WRITTEN
    void OverworldEnterLevel::Interact(SceneObject*) NOT_WRITTEN void OverworldEnterLevel::OnEnabled() NOT_WRITTEN

    DESCRIBE_MEMBERS(PlayerProxyController) void PlayerProxyController::Init(const OverworldPlayerInfo&) NOT_WRITTEN
    DESCRIBE_MEMBERS(SelectablePlayerComponent) void SelectablePlayerComponent::OnCreated() NOT_WRITTEN
    void SelectablePlayerComponent::OnDisabled() NOT_WRITTEN

    OverworldInfoHandler& OverworldInfoHandler::Instance() NOT_WRITTEN void OverworldInfoHandler::OnEnter() NOT_WRITTEN
    void OverworldInfoHandler::OnExit()
        NOT_WRITTEN const OverworldPlayerInfo* OverworldInfoHandler::GetOverworldPlayerInfo(Id) const NOT_WRITTEN const
    OverworldPlayerInfo* OverworldInfoHandler::GetOverworldPlayerInfo(const SceneObject*) const NOT_WRITTEN
    OverworldInfoHandler::Id OverworldInfoHandler::GetIDOfProxyPlayer(const PlayerProxyController*) const NOT_WRITTEN
    std::string OverworldPlayerInfo::Name() const NOT_WRITTEN std::string OverworldPlayerInfo::PlayerName() const
    NOT_WRITTEN eClass OverworldPlayerInfo::Class() const NOT_WRITTEN eGender OverworldPlayerInfo::Gender() const
    NOT_WRITTEN PlayerProxyController* OverworldPlayerInfo::ProxyController() const NOT_WRITTEN

    PartyHandler& PartyHandler::Instance() NOT_WRITTEN
    bool PartyHandler::IsConnected() const NOT_WRITTEN const PartyHandler::Members& PartyHandler::PartyMembers()
        NOT_WRITTEN const PartyHandler::Invitees& PartyHandler::PartyInvitees()
            NOT_WRITTEN PartyHandler::Id PartyHandler::PartyLeader() NOT_WRITTEN
    bool PartyHandler::IsInParty() NOT_WRITTEN int32_t PartyHandler::PartySize() const NOT_WRITTEN std::string
    PartyHandler::PartyName() const NOT_WRITTEN int32_t PartyHandler::FindPlaceInParty(Id) const NOT_WRITTEN
    void PartyHandler::CreateParty() NOT_WRITTEN void PartyHandler::SendInvitation(const std::string&) NOT_WRITTEN
    void PartyHandler::SendInvitation(Id) NOT_WRITTEN
    void PartyHandler::AcceptInvitation(const QZ::Lumox::PartyInvitationData&) NOT_WRITTEN
    void PartyHandler::RefuseInvitation(const QZ::Lumox::PartyInvitationData&) NOT_WRITTEN
    void PartyHandler::KickMember(Id) NOT_WRITTEN void PartyHandler::LeaveParty() NOT_WRITTEN
    void PartyHandler::UpdatePartyInfo() NOT_WRITTEN

    Task GameStateOverworld::Start() NOT_WRITTEN void GameStateOverworld::End() NOT_WRITTEN
    void GameStateOverworld::InitializeScene() NOT_WRITTEN Task GameStateStartLocalDungeon::Start()
        NOT_WRITTEN Task GameStateStartLocalDungeon::CreateGame() NOT_WRITTEN
    void GameStateStartLocalDungeon::LaunchDungeon(const std::string&,
                                                   int32_t) NOT_WRITTEN Task GameStateDungeon::Start() NOT_WRITTEN
    void GameStateDungeon::End() NOT_WRITTEN void GameStateDungeon::InitializeScene() NOT_WRITTEN
    void GameStateDungeon::CompleteDungeon(const ResponseHandler&) NOT_WRITTEN
    void GameStateDungeon::FailDungeon() NOT_WRITTEN
    void GameStateDungeon::ShowSuccessDialogue(const ResponseHandler&) NOT_WRITTEN
    void GameStateDungeon::GoToOverworld(bool) NOT_WRITTEN void GameStateDungeon::GoToDungeon() NOT_WRITTEN

    void Leaderboards::ReportAccountXP() NOT_WRITTEN void Leaderboards::ReportOffenseAndDefenseScores() NOT_WRITTEN
    void Leaderboards::ReportSpiritScore() NOT_WRITTEN StatsCollector& StatsCollector::Instance() NOT_WRITTEN
    void StatsCollector::Init() NOT_WRITTEN

    namespace MultiplayerSession {
    // These are free functions, so their parameters must match the header exactly. A different
    // list would quietly define a new overload and leave the declared function without a body
    // until the linker complains, whereas a class method would be rejected by the compiler.
    // SocketDataChanged spells out the type that the header calls SocketDataAction; an alias is no
    // type of its own, so the two match. The event accessors throw too, so subscribing fails
    // before an Action is reached.
    QZ::Action<DungeonModel*>& DungeonChanged()
        NOT_WRITTEN QZ::Action<const std::string&, int32_t, const QZ::Lumox::SocketDataSet&>& SocketDataChanged()
            NOT_WRITTEN QZ::Action<>& PlayerReadyStateUpdatedEvent() NOT_WRITTEN bool InMultiplayerGame()
                NOT_WRITTEN int32_t NumberOfPlayersInGame() NOT_WRITTEN int32_t NumberOfReadyPlayersInGame()
                    NOT_WRITTEN bool AllPlayersReady() NOT_WRITTEN eReadyState GetPlayerReadyState(QZ::Lumox::Id)
                        NOT_WRITTEN eReadyState GetPlayerReadyState() NOT_WRITTEN void InitRPCs()
                            NOT_WRITTEN void InitPlayerReadyStates() NOT_WRITTEN void UpdateSocketData(
                                const std::string&, int32_t, const QZ::Lumox::SocketDataSet&)
                                NOT_WRITTEN void UpdateDungeon(DungeonModel*)
                                    NOT_WRITTEN void UpdatePlayerReadyState(eReadyState)
                                        NOT_WRITTEN void SyncReadyState()
                                            NOT_WRITTEN void GatherPlayerAttributes(Table&) NOT_WRITTEN
}  // namespace MultiplayerSession

}  // namespace game
