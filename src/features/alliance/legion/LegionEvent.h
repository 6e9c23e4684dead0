/*
 * Holds one shared set of delegates through which screens ask for actions on the legion and learn
 * of changes to its data. Requests run from the screens to LegionLogic; LegionModel raises the
 * notifications about the account, the legion, its log and the search list once its own data is up
 * to date.
 */
#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Global.h"
#include "features/alliance/legion/LegionData.h"

namespace game {

/// The events that connect the legion's screens, LegionLogic and LegionModel. A single int64_t is a member's user id.
struct LegionEvent {
    // Raised by screens and handled by LegionLogic.
    Delegate<void()> LegionShowUI;
    Delegate<void()> SearchQuickJoinLegion;
    Delegate<void(const std::string& text)> SearchLegion;
    Delegate<void(const std::string& name, const std::string& badgeSprite)> SendCreateLegionMsg;
    Delegate<void()> OpenManagerMenu;
    Delegate<void(const std::string& title, const std::string& content, const Delegate<void()>& onRefused)>
        SendLegionMail;
    Delegate<void()> SendRejectTotalRequestJoin;
    Delegate<void(int64_t)> SendRejectRequestJoin;
    Delegate<void(int64_t)> SendConsentRequestJoin;
    Delegate<void(int32_t level, bool review)> SendSaveLimit;
    Delegate<void(int32_t legionID)> SendApplyJoinLegion;
    Delegate<void(int32_t legionID)> SendCancelApplyJoinLegion;
    Delegate<void(const std::string& notice)> SendSaveLegionNotice;
    Delegate<void()> SendLeaveLegion;
    Delegate<void(int64_t)> SendMemberPromote;
    Delegate<void(int64_t)> SendMemberDemote;
    Delegate<void(int64_t)> SendMemberGiveOwner;
    Delegate<void(int64_t)> SendMemberKickOut;
    Delegate<void(int64_t)> SendMemberAddFriend;
    Delegate<void(int64_t)> OpenMemberTalk;
    Delegate<void()> SendGoldDonate;
    Delegate<void()> SendDiamandDonate;
    Delegate<void()> SendLuxuryDonate;
    Delegate<void()> SendGetLegionMessages;
    Delegate<void(int64_t, const Delegate<void(int64_t)>& onGiven)> SendGiveMonthCard;

    /// The alliance manager has received this message.
    Delegate<void(const std::string& message, const Value& payload)> OnAlliancePush;

    // Handled by screens.
    Delegate<void()> CloseLegionHudUI;
    // LegionModel raises this after it has stored the new legion id and dropped the data of a
    // former legion.
    Delegate<void(const AllianceAccount&)> NotifyLegionAccount;
    // Follows changes to the members, the alliance's details or the applications to it. These
    // arrive separately, so handlers must cope with parts that are still empty, such as a null
    // userMemberData.
    Delegate<void(const LegionData&)> NotifyUpdateLegionData;
    // Carries the whole log grouped by day, not just the new entries.
    Delegate<void(const std::vector<MessageItemData>&)> NotifyUpdateLegionMessages;
    // Also raised when only the player's own applications have changed.
    Delegate<void(const std::vector<SearchItemData>&)> NotifyUpdateSearchItemDatas;
    Delegate<void()> NotifyByKickOut;
};

inline LegionEvent& GetLegionEvent() {
    // A static in an inline function is one object for the whole program, so all files that
    // include this share the same delegates.
    static Global<LegionEvent> events;
    return *events;
}

}  // namespace game
