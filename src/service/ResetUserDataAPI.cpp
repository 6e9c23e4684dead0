/*
 * Posts to a debug route and hands the callback "" with the reply's table, or the localized error
 * with no value.
 */
#include "service/ResetUserDataAPI.h"

namespace QZ::Lumox {

void ResetUserDataAPI::ResetUserData(const Action<std::string, Value>& callback) {
    GetEndPoint().Service(GetEndPoint().Post("/debugroute/debugCleanUserData"), [callback](Response& response) {
        if (response.sucessful) callback("", response.hashtable());
        else callback(response.localizedError(), {});
    });
}

}  // namespace QZ::Lumox
