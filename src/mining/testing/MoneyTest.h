#pragma once

#include "core/runtime/Time.h"
#include "engine/base/text/Format.h"
#include "mining/account/JQSettingManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/login/YQAuthenticator.h"
#include "ui/testing/GameTest.h"

#include <string>

namespace game {

/// Sets this trade password on the practice server, and tells the client that there is one.
inline void SetUpTradePassword(const std::string& password) {
    bool isSet = false;
    JQSettingManager::Instance().ModifyTradePassword("setpass", "123456", password, password,
                                                     [&](auto&) { isSet = true; });
    while (!isSet) RunFrame(0.01f);
    JQSettingManager::SetTransactionPasswordHasSetting(true);
}

/// Makes the account look as if the player had logged in with a phone number.
inline void LinkPhone() {
    QZ::Lumox::YQAuthenticator::UserAreaCode() = "66";
    QZ::Lumox::YQAuthenticator::UserPhone() = "812345678";
}

inline void BindCard() {
    const Table card{{"cardNum", "6222020012345678"}, {"cardName", "Mira Stone"}, {"cardBank", "K-Bank"}};
    DataLookupsCache::Instance().CacheData("player", card);
}

/// Changes the time zone so that the server time is at this hour.
inline void MoveToLocalHour(int hour) {
    const int ahead = (hour - QZ::Time::FromPosixTime(QZ::Time::Now()).Hour() + 36) % 24 - 12;
    SetLocalTimeZone(Format("Etc/GMT{0}{1}", ahead > 0 ? "-" : "+", std::abs(ahead)));
}

}  // namespace game
