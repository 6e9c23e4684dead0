#pragma once

#include "ui/testing/PressHunt.h"

namespace game {

/// Presses everything while each request is lost with the connection, which must end the session, and tells where the
/// game goes on as if nothing had happened.
class LossHunt : public PressHunt {
public:
    using PressHunt::PressHunt;

private:
    bool Try(const Way& way) override {
        game.TakePaths();
        game.Fail("", "^Refused.", {{"fatal", true}});
        Tap(way.back());
        settle({});
        game.Answer("", practice::Answerer());
        const std::vector<std::string> requests = TakeRequests();
        if (requests.empty()) return false;
        const bool goesOn = QZ::Lumox::Hub::Instance().State() == QZ::Lumox::HubState::Connected;
        if (goesOn) Tell(way, requests, "UNNOTICED");
        return true;
    }
};

}  // namespace game
