#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/base/system/DateTime.h"

#include <string>
#include <vector>

namespace QZ::Lumox {

// The data of the platform's inbox. A missing or malformed date becomes the calendar's first day.

struct PrizeData {
    enum class PrizeType {
        Unknown = 0,
        HardCurrency = 1,
        SocialCurrency = 101,
        CharacterGold,
        CharacterEquipment,
        CharacterInventorySlots,
        PaymentPrizeEquipment = 201,
        PaymentPrizeGold,
        PaymentPrizeInventorySlots
    };

    explicit PrizeData(const Value& data);
    static PrizeType TypeFromString(std::string_view text);

    std::string PrizeId;
    bool IsClaimed;
    PrizeType Type;
    int32_t Quantity;
};

struct MessageData {
    explicit MessageData(const Value& data);

    std::string MessageId;
    std::string Subject;
    bool IsRead;
    DateTime Date;
    /// The name of the template for the message, and the values for its placeholders.
    std::string Template;
    Value TemplateData;
    std::vector<PrizeData> Prizes;
};

struct MessageHeaderEntryData {
    explicit MessageHeaderEntryData(const Value& data);

    std::string MessageId;
    std::string Subject;
    bool IsRead;
    DateTime Date;
    /// True if the message was sent to all players.
    bool IsMassMessage;
    bool HasPrize;
};

/// One page of the inbox.
struct MessageHeadersData {
    explicit MessageHeadersData(const Value& data);

    int32_t Skip;
    int32_t Limit;
    int32_t TotalCount;
    int32_t UnreadCount;
    std::vector<MessageHeaderEntryData> Headers;
};

}  // namespace QZ::Lumox
