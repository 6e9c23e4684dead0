#pragma once

#include "features/alliance/AllianceAPI.h"
#include "features/alliance/legion/LegionData.h"
#include "service/Manager.h"

namespace game {

/// Sends the requests for the events that screens raise on LegionEvent. The server calls a legion an alliance.
class LegionLogic : public QZ::Lumox::SubSystem {
    MANAGER(LegionLogic, QZ::Lumox::SubSystem)
public:
    /// If the search list is older than this, in seconds, opening the search screen requests it again.
    static constexpr float AutoSearchListWaitTime = 10;
    static constexpr int32_t kCreateCost = 100;

    /// A server error for which a special dialog is shown.
    struct KnownError {
        std::string error;
        std::string textId;
        QZ::Action<> then = {};
    };

    /// Null if the hub doesn't have this manager.
    static LegionLogic* GetInstance();
    AllianceAPI& GetAPI() { return *Api; }
    /// Returns the request object. Its next request handles these errors.
    AllianceAPI& Expecting(std::vector<KnownError> errors);

    /// Opens the main screen if the player is in a legion, otherwise the search screen.
    void ShowUI();
    void HideUI();
    void SendGetAlliance();
    /// Requests the legion's detail, then its members.
    void RequestDetail();
    void SearchLegionList(const std::string& text);

    /// The server's names for the next higher and the next lower rank.
    static std::string GetPromote(eAllianceMemberRole role);
    static std::string GetDemote(eAllianceMemberRole role);

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
    void Disconnect(bool isLogout) override;
    /// Handles the messages that were pushed to the alliance manager.
    void Async(const std::string& message, const Value& payload) override;
    void Dispose() override;

private:
    enum class Currency { Gold, Diamonds };

    template <class Visit>
    void ForEachHandler(const Visit& visit);
    void RequestMembers();
    void RequestApplications();
    /// Limits how often applications can be sent or withdrawn. False if the last one was too recent.
    bool TakeApplyTurn();
    static bool IsDonate(Currency type, int32_t many);
    void Donate(const std::string& name, Currency type, int32_t many);

    void OnSearchQuickJoinLegion();
    void OnSendCreateLegionMsg(const std::string& createName, const std::string& iconSptName);
    void OnSendApplyJoinLegion(int32_t legionID);
    void OnSendCancelApplyJoinLegion(int32_t legionID);
    void OnOpenManagerMenu();
    void OnSendConsentRequestJoin(int64_t uid);
    void OnSendRejectRequestJoin(int64_t uid);
    void OnSendRejectTotalRequestJoin();
    void OnSendSaveLimit(int32_t level, bool review);
    void OnSendSaveLegionNotice(const std::string& notice);
    void OnSendLeaveLegion();
    void OnSendGetLegionMessages();
    void OnSendLegionMail(const std::string& title, const std::string& content, const Delegate<void()>& onRefused);
    void OnSendGoldDonate() { Donate("gold", Currency::Gold, 10000); }
    void OnSendDiamandDonate() { Donate("hc", Currency::Diamonds, 20); }
    void OnSendLuxuryDonate() { Donate("luxury", Currency::Diamonds, 100); }
    void OnSendGiveMonthCard(int64_t uid, const Delegate<void(int64_t)>& onResult);
    void OnSendMemberPromote(int64_t uid);
    void OnSendMemberDemote(int64_t uid);
    void OnSendMemberGiveOwner(int64_t uid);
    void OnSendMemberKickOut(int64_t uid);
    void OnSendMemberAddFriend(int64_t uid);
    void OnOpenMemberTalk(int64_t uid);

    std::unique_ptr<AllianceAPI> Api;
    double _waitApplyOrCancelJoinCD = kLongAgo;
};

}  // namespace game
