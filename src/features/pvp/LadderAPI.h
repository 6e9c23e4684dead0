/*
 * Sends the ladder's requests, each with an empty body and its own path, and hands the reply to
 * the caller's handler; the award alone goes through PostOnce instead of Post.
 */
#pragma once

#include "service/PaidAPI.h"

namespace game {

class LadderAPI : public QZ::Lumox::PaidAPI {
public:
    void GetInfo(const DataHandler& dataHandler) { Post("/ladder/getInfo", {}, dataHandler); }
    void StartMatch(const DataHandler& dataHandler) { Post("/ladder/startMatch", {}, dataHandler); }
    void CancelMatch(const DataHandler& dataHandler) { Post("/ladder/cancelMatch", {}, dataHandler); }
    void ReceiveEveryAward(const DataHandler& dataHandler) { PostOnce("/ladder/receiveEveryAward", {}, dataHandler); }
    void Prepare(const DataHandler& dataHandler) { Post("/ladder/prepare", {}, dataHandler); }
};

}  // namespace game
