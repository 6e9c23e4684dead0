/*
 * Builds the records of the platform's inbox from its replies. MessageHeadersData holds one page
 * and makes an entry of each header in it, while MessageData holds a full message and makes a
 * PrizeData of each prize. Simple fields are read with a default, so a missing key gives an empty
 * text, false or 0 and not an error.
 */
#include "features/mail/MessageData.h"

#include "core/json/Dot.h"

namespace QZ::Lumox {

// A missing date is read as an empty text, which takes the same fallback as one that can't be
// parsed.
static DateTime ReadDate(const Value& data) {
    return DateTime::Parse(Dot::String("date", data, "")).value_or(DateTime());
}

// The type and quantity lie in a nested table: {"item": {"t": "sc", "q": 5}} gives SocialCurrency
// and 5.
PrizeData::PrizeData(const Value& data)
    : PrizeId(Dot::String("_id", data, "")),
      IsClaimed(Dot::Bool("claimed", data, false)),
      Type(TypeFromString(Dot::String("item.t", data, ""))),
      Quantity(Dot::Integer("item.q", data, 0)) {}

PrizeData::PrizeType PrizeData::TypeFromString(std::string_view text) {
    using enum PrizeType;
    // A new type needs a row here as well as an enum value. Names must match exactly, so "HC"
    // gives Unknown.
    static constexpr std::pair<std::string_view, PrizeType> kServerTypes[] = {
        {"hc", HardCurrency},
        {"sc", SocialCurrency},
        {"charactergold", CharacterGold},
        {"characterequipment", CharacterEquipment},
        {"characterinventoryslots", CharacterInventorySlots},
        {"paymentprizeequipment", PaymentPrizeEquipment},
        {"paymentprizegold", PaymentPrizeGold},
        {"paymentprizeinventoryslots", PaymentPrizeInventorySlots},
    };
    for (const auto& [name, type] : kServerTypes) {
        if (name == text) return type;
    }
    return Unknown;
}

MessageData::MessageData(const Value& data)
    : MessageId(Dot::String("_id", data, "")),
      Subject(Dot::String("subject", data, "")),
      IsRead(Dot::Bool("read", data, false)),
      Date(ReadDate(data)),
      Template(Dot::String("template", data, "")),
      TemplateData(Dot::Find("data", data)) {
    for (const Value& prize : Dot::Array("prizes", data)) Prizes.emplace_back(prize);
}

// The id's key is "id" here, but "_id" in a full message.
MessageHeaderEntryData::MessageHeaderEntryData(const Value& data)
    : MessageId(Dot::String("id", data, "")),
      Subject(Dot::String("subject", data, "")),
      IsRead(Dot::Bool("read", data, false)),
      Date(ReadDate(data)),
      IsMassMessage(Dot::Bool("isMassMessage", data, false)),
      HasPrize(Dot::Bool("hasPrize", data, false)) {}

// The counts come from the reply and aren't derived from Headers, which may hold only a part of
// the messages.
MessageHeadersData::MessageHeadersData(const Value& data)
    : Skip(Dot::Integer("skip", data, 0)),
      Limit(Dot::Integer("limit", data, 0)),
      TotalCount(Dot::Integer("totalCount", data, 0)),
      UnreadCount(Dot::Integer("unreadCount", data, 0)) {
    for (const Value& header : Dot::Array("messages", data)) Headers.emplace_back(header);
}

}  // namespace QZ::Lumox
