#pragma once

#include "service/PaidAPI.h"

namespace game {

class WelfareAPI : public QZ::Lumox::PaidAPI {
public:
    /// The paths of all claims start with "/sign_in/".
    bool Claim(const std::string& name, const Table& fields, const DataHandler& done) {
        return PostOnce("/sign_in/" + name, fields, done);
    }
};

}  // namespace game
