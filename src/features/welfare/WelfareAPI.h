#pragma once

#include "service/LumoxAPI.h"

namespace game {

class WelfareAPI : public QZ::Lumox::LumoxAPI {
public:
    /// All claims lie below "/sign_in/".
    void Claim(const std::string& name, const Table& fields, const DataHandler& done) {
        Post("/sign_in/" + name, fields, done);
    }
};

}  // namespace game
