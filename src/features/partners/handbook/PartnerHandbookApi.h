/*
 * Turns each handbook action into a request with named fields and passes the caller's handler
 * along with it. Nothing is checked against the local list or changed in it;
 * ZVPartnerHandbookManager does that and processes the replies.
 */
#pragma once

#include "service/PaidAPI.h"

namespace game {

/// In these requests, a type is the id of a handbook, and a position that of a card in the handbook.
class PartnerHandbookApi : public QZ::Lumox::PaidAPI {
public:
    /// -1 requests all handbooks; 0 sends nothing.
    void GetHandbookList(int32_t num, const DataHandler& handler) {
        // With 0 the handler isn't passed on either, so a caller must not wait for it.
        if (num != 0) Post("/buddy_mannual/getMannualInfo", {{"num", num}}, handler);
    }
    void TakeTheField(const std::string& buddyId, int32_t type, int32_t position, const DataHandler& handler) {
        // The spelling "mannual" is part of the server's paths here and below, and must stay as it
        // is.
        Post("/buddy_mannual/insertBuddyInMannual", {{"heroId", buddyId}, {"type", type}, {"position", position}},
             handler);
    }
    void QuitTheField(const std::string& buddyId, int32_t type, int32_t position, const DataHandler& handler) {
        Post("/buddy_mannual/removeBuddyFromMannual", {{"heroId", buddyId}, {"type", type}, {"position", position}},
             handler);
    }
    void TransferField(const std::string& buddyId, int32_t fromType, int32_t toType, int32_t fromPosition,
                       int32_t toPosition, const DataHandler& handler) {
        // Carries both the old and the new card, so that a move is one request instead of a
        // removal and an insertion.
        const Table fields{{"heroId", buddyId},
                           {"fromType", fromType},
                           {"toType", toType},
                           {"fromPosition", fromPosition},
                           {"toPosition", toPosition}};
        Post("/buddy_mannual/exchangeBuddyFromMannual", fields, handler);
    }
    void UnLockCardPosition(int32_t type, int32_t position, const DataHandler& handler) {
        PostOnce("/buddy_mannual/unlock", {{"type", type}, {"position", position}}, handler);
    }
    void BreakThrough(int32_t type, const DataHandler& handler) {
        PostOnce("/buddy_mannual/break", {{"type", type}}, handler);
    }
};

}  // namespace game
