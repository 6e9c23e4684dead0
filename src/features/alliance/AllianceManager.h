#pragma once

#include "features/alliance/AllianceAPI.h"
#include "features/alliance/AllianceDungeon.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceMembership.h"
#include "features/alliance/AllianceRaceBattle.h"
#include "service/Manager.h"

namespace game {

/// The hub's manager for all that players do as an alliance. The data and the requests are divided into the same four
/// parts as the screens. Whoever needs only one of them includes only its header:
///
///     AllianceEscort::Instance().GetTransferInfo();
///
/// The manager tells the parts about the session, and passes on what the server says.
class AllianceManager : public QZ::Lumox::SubSystem, public QZ::Lumox::Updatable {
    MANAGER(AllianceManager, QZ::Lumox::SubSystem)
public:
    static constexpr char inviteCatalog[] = "alliance_join";
    static constexpr char escortHelpCatalog[] = "escort_help";

    // Never null after Initialize.
    std::unique_ptr<AllianceAPI> Api;
    std::unique_ptr<AllianceMembership> Membership;
    std::unique_ptr<AllianceRaceBattle> RaceBattle;
    std::unique_ptr<AllianceEscort> Escort;
    std::unique_ptr<AllianceDungeon> Dungeon;

    /// Takes a new version of the alliance's configuration.
    static void OnConfigUpdated(const std::string& name, const Value& payload);

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void Async(const std::string& message, const Value& payload) override;
    void Update() override;

private:
    void OnRequest(const QZ::Lumox::InviteData& invite);
    void OnAccept(const QZ::Lumox::InviteData& invite);
    void OnReject(const QZ::Lumox::InviteData& invite);
    void OnRemove(const QZ::Lumox::InviteData& invite);
    void OnRemoveTarget(const QZ::Lumox::RemoveData& remove);
};

/// An AllianceManager with the name to which the server addresses its messages.
class AlliancesManager : public AllianceManager {
    DESCRIBE(AlliancesManager, AllianceManager)
};

}  // namespace game
