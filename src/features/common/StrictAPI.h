#pragma once

#include "service/PaidAPI.h"
#include "service/Response.h"

namespace game {

/// Base of request classes whose handlers receive a table if the request succeeded, even if the server sent no result,
/// and null after any error, even a handled one.
class StrictAPI : public QZ::Lumox::PaidAPI {
public:
    bool ProcessResponse(QZ::Lumox::Response& response) override {
        if (!LumoxAPI::ProcessResponse(response) || !response.sucessful) return false;
        if (!response.hashtable()) response.result = Table();
        return true;
    }
};

}  // namespace game
