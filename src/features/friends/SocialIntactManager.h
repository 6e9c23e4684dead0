#pragma once

#include "service/Manager.h"
#include "service/Response.h"

namespace QZ::Lumox {

/// Interactions between players in the main land: likes, provocations and challenges to duels.
class SocialIntactManager : public Manager, public Updatable {
    MANAGER(SocialIntactManager, Manager)
public:
    /// Called after successes and failures. There is no spinner and no error dialog.
    using Callback = Action<Response&>;

    void Like(int64_t uid, const Callback& callback);
    void UnLike(int64_t uid, const Callback& callback);
    void Provoke(int64_t uid, const Callback& callback);
    /// Challenges a player. Returns false and doesn't call the callback if there were too many challenges, which also
    /// shows a message, or if the last challenge to this player is still being sent.
    bool InvitePVP(int64_t uid, const Callback& callback);
    void CancelPVP(int64_t uid, const Callback& callback);
    void SaveReceivePkRequest(bool isReceive, const Callback& callback = {});

    /// If there is no answer within 11 seconds, shows a message. An acceptance or a rejection prevents this.
    void StartChallengeTimeout();
    void StopChallengeTimeout() { challengeTimeout.Stop(); }

    // What the local player has done to another player.
    static bool IsLike(int64_t uid);
    static bool IsUnLike(int64_t uid);
    static bool IsProvoke(int64_t uid);
    static bool IsMyLoser(int64_t uid);
    static bool IsMyWiner(int64_t uid);
    static bool IsCanProvoke(int64_t uid) { return IsMyLoser(uid) && !IsProvoke(uid); }
    // Update the player's data before the server sends it.
    static void NoteLike(int64_t uid, bool isLiked);
    static void NoteProvoke(int64_t uid);

    void Initialize(const Config& config) override;
    void OnLoggedIn() override;
    void Async(const std::string& message, const Value& payload) override;
    void Update() override;

private:
    static constexpr float m_pkInvervalTime = 30;
    static constexpr int32_t m_pkCountPerTimes = 5;

    Task AwaitChallengeTimeout();

    /// The time since the first of the challenges that are counted, in seconds.
    float m_pkTimer = 0;
    int32_t m_pkCount = 0;
    TaskHandle challengeTimeout;
};

}  // namespace QZ::Lumox
