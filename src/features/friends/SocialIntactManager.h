#pragma once

#include "service/Manager.h"
#include "service/Response.h"

namespace QZ::Lumox {

/// What players do to each other on the main land: likes, provocations and challenges to duels.
class SocialIntactManager : public Manager, public Updatable {
    MANAGER(SocialIntactManager, Manager)
public:
    /// Gets every outcome; there is neither spinner nor error dialog.
    using Callback = Action<Response&>;

    void Like(int64_t uid, const Callback& callback);
    void UnLike(int64_t uid, const Callback& callback);
    void Provoke(int64_t uid, const Callback& callback);
    /// Over the limit of challenges it tells the player so, doesn't call back, and returns false. While the last
    /// challenge of this player waits for its reply, nothing is sent either.
    bool InvitePVP(int64_t uid, const Callback& callback);
    void CancelPVP(int64_t uid, const Callback& callback);
    void SaveReceivePkRequest(bool isReceive, const Callback& callback = {});

    /// Tells the player after 11 seconds that a challenge went unanswered, unless it is answered or refused before.
    void StartChallengeTimeout();
    void StopChallengeTimeout() { challengeTimeout.Stop(); }

    // What the player has done to another one.
    static bool IsLike(int64_t uid);
    static bool IsUnLike(int64_t uid);
    static bool IsProvoke(int64_t uid);
    static bool IsMyLoser(int64_t uid);
    static bool IsMyWiner(int64_t uid);
    static bool IsCanProvoke(int64_t uid) { return IsMyLoser(uid) && !IsProvoke(uid); }
    // Note it ahead of the server's data.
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

    /// The window of challenges, which opens with the first one.
    float m_pkTimer = 0;
    int32_t m_pkCount = 0;
    TaskHandle challengeTimeout;
};

}  // namespace QZ::Lumox
