#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Colour.h"

#include <cstdint>
#include <string>

namespace QZ::Lumox {

/// The sale that the store has now.
struct PayoutSale {
    struct PayoutBanner {
        explicit PayoutBanner(const Value& data);

        std::string Title;
        std::string SubTitle;
        std::string Chevron;
        std::string Image;

        std::string ToString() const;
    };

    explicit PayoutSale(const Value& data);

    std::string Title;
    std::string Description;
    std::string Chevron;
    std::string Image;
    std::string Flash;
    engine::Colour Colour;
    std::string Notification;
    PayoutBanner Banner;
    /// The server's time, in seconds since 1970; 0 for a sale without an end.
    int32_t EndTime = 0;

    /// Negative once it has ended; -1 for one without an end.
    int32_t SecondsRemaining() const;
    std::string ToString() const;
};

}  // namespace QZ::Lumox
