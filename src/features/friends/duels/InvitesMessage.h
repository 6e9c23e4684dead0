#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <string>
#include <vector>

namespace game {

/// A notification about a duel. Notifications wait in a queue and are played one after the other.
class InvitesMessage {
public:
    static constexpr char INVITE_PK[] = "social_pvp";
    static constexpr char INVITE_FRIEDS[] = "socail_frieds";
    static constexpr char ESCORT_HELP[] = "escort_help";
    static constexpr char FRIEND_OPERATE[] = "friend_operate";
    /// Shown if the other player doesn't answer or can't accept the duel now.
    static constexpr int32_t kNoAnswerMsgId = 902069;

    static bool IsDuel(std::string_view catalog) { return catalog == INVITE_PK || catalog == INVITE_FRIEDS; }

    InvitesMessage() = default;
    /// Reads the data of the invitation from "intact.invite".
    explicit InvitesMessage(const Value& payload);
    virtual ~InvitesMessage() = default;

    /// Shows the notification. The callback runs when the next one can be played.
    void Play(const QZ::Action<>& callback);
    /// True if the deadline for an answer has passed.
    bool IsExpire() const;

protected:
    virtual void RealPlay() { m_callback(); }
    bool IsOwnChallenge() const;

    QZ::Action<> m_callback;
    std::string mInviteType;
    int64_t mExpireTime = 0;
    std::string mInviteId;
    /// The uid of the challenger.
    int64_t mFromUid = 0;
    std::string mFromName;
    std::vector<std::string> mToNammes;
};

/// Another player has sent a challenge.
class PKInvitesMessage : public InvitesMessage {
public:
    using InvitesMessage::InvitesMessage;

protected:
    void RealPlay() override;
};

class PKAcceptMessage : public InvitesMessage {
public:
    using InvitesMessage::InvitesMessage;

protected:
    void RealPlay() override;
};

class PKRejectMessage : public InvitesMessage {
public:
    using InvitesMessage::InvitesMessage;

    /// True if the local player's last challenge was rejected.
    static bool& IsPkReject();

protected:
    void RealPlay() override;
};

/// The challenger has withdrawn the challenge.
class PKCancelMessage : public InvitesMessage {
public:
    using InvitesMessage::InvitesMessage;

protected:
    void RealPlay() override;
};

}  // namespace game
