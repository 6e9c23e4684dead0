/*
 * Builds the gacha requests for the server. Those that only read sets or their hash go through
 * GetPatiently(), which adds retries and the API version, while a pick is a plain POST that sets
 * no retries here.
 */
#include "platform/store/GachaAPI.h"

#include "core/json/ArrayUtils.h"
#include "core/json/JSON.h"

namespace QZ::Lumox {

std::shared_ptr<Request> GachaAPI::GetPatiently(std::string_view path) const {
    auto request = GetEndPoint().Get(path);
    request->numRetries = 3;
    request->AddData("api", kVersion);
    return request;
}

void GachaAPI::FetchSets(const std::vector<std::string>& groups, const Callback& callback) {
    // Join() needs a List, so the names are converted first: "a" and "b" are sent as "a,b".
    const Value names = JSON::ToTree(groups);
    Ask(GetPatiently("/gacha/getSet"), {{"groups", ArrayUtils::Join(*names.As<List>(), ',')}}, callback);
}

void GachaAPI::PickFromBox(const std::string& group, const std::string& version, const std::string& set,
                           const std::string& box, const std::string& payment, const Callback& callback) {
    Post("/gacha/pick",
         {{"group", group}, {"api", kVersion}, {"version", version}, {"set", set}, {"box", box}, {"payment", payment}},
         callback);
}

}  // namespace QZ::Lumox
