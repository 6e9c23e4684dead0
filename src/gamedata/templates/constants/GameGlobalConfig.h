#pragma once

/// The choices for players who enter a bank account or a phone number.
namespace game::GameGlobalConfig {

inline constexpr const char* BankList[] = {
    "ธนาคารกสิกรไทย K-Bank", "ธนาคารไทยพาณิชย์ SCB", "ธนาคารกรุงเทพ  BKK",
    "ธนาคารอยุธยา BAY",      "ธนาคารกรุงไทย KTB",   "ธนาคารยูไนเต็ดโอเวอร์ซีส์ UOB",
};

inline constexpr const char* phoneNumberPrefix[] = {"+66 TH", "+60 MY", "+65 SG"};

}  // namespace game::GameGlobalConfig
