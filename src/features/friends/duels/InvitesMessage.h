#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <string>
#include <vector>

namespace game {

/// A notice about a duel, which the HUD's queue plays when its turn has come.
class InvitesMessage {
public:
    static constexpr char INVITE_PK[] = "social_pvp";
    static constexpr char INVITE_FRIEDS[] = "socail_frieds";
    static constexpr char ESCORT_HELP[] = "escort_help";
    static constexpr char FRIEND_OPERATE[] = "friend_operate";
    /// The other player can't or won't duel now.
    static constexpr int32_t kNoAnswerMsgId = 902069;

    static bool IsDuel(std::string_view catalog) { return catalog == INVITE_PK || catalog == INVITE_FRIEDS; }

    InvitesMessage() = default;
    /// Reads the invitation at "intact.invite".
    explicit InvitesMessage(const Value& payload);
    virtual ~InvitesMessage() = default;

    /// The callback runs when the next message may play.
    void Play(const QZ::Action<>& callback);
    bool IsExpire() const { return false; }

protected:
    virtual void RealPlay() { m_callback(); }
    bool IsOwnChallenge() const;

    QZ::Action<> m_callback;
    std::string mInviteType;
    int64_t mExpireTime = 0;
    std::string mInviteId;
    /// The challenger.
    int64_t mFromUid = 0;
    std::string mFromName;
    std::vector<std::string> mToNammes;
};

/// A challenge has arrived.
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

    /// The local player's last challenge was rejected.
    static bool& IsPkReject();

protected:
    void RealPlay() override;
};

/// The challenger has withdrawn.
class PKCancelMessage : public InvitesMessage {
public:
    using InvitesMessage::InvitesMessage;

protected:
    void RealPlay() override;
};

}  // namespace game
