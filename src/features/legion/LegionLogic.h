#pragma once

#include "features/alliance/AllianceAPI.h"
#include "features/legion/LegionData.h"
#include "service/Manager.h"

namespace game {

/// Turns what the legion's screens raise on LegionEvent into requests. On the server a legion is an alliance.
class LegionLogic : public QZ::Lumox::SubSystem {
    MANAGER(LegionLogic, QZ::Lumox::SubSystem)
public:
    /// Seconds after which opening the search screen fetches the list again.
    static constexpr float AutoSearchListWaitTime = 10;
    static constexpr int32_t kCreateCost = 100;

    /// A server error that has a dialog of its own.
    struct KnownError {
        std::string error;
        std::string textId;
        QZ::Action<> then = {};
    };

    /// Null if the hub has none.
    static LegionLogic* GetInstance();
    AllianceAPI& GetAPI() { return *Api; }
    /// The request object, with these errors handled for its next request.
    AllianceAPI& Expecting(std::vector<KnownError> errors);

    /// Opens the main screen for a member, and the search screen for anybody else.
    void ShowUI();
    void HideUI();
    void SendGetAlliance();
    /// Fetches the legion's detail, and then its members.
    void RequestDetail();
    void SearchLegionList(const std::string& text);

    /// The server's name of the rank above, and of the rank below.
    static std::string GetPromote(eAllianceMemberRole role);
    static std::string GetDemote(eAllianceMemberRole role);

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
    void Disconnect(bool isLogout) override;
    /// The alliance manager hands its pushes on to this.
    void Async(const std::string& message, const Value& payload) override;
    void Dispose() override;

private:
    enum class Currency { Gold, Diamonds };

    template <class Visit>
    void ForEachHandler(const Visit& visit);
    void RequestMembers();
    void RequestApplications();
    /// False if an application was sent or withdrawn a moment ago.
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
