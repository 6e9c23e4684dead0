/*
 * Sends the node guide's saves and first-coin requests through one private helper, which builds
 * the request and passes the result on to the caller's handler.
 */
#include "features/guide/GuideNodeAPI.h"

#include "features/guide/GuideNodeManager.h"

namespace game {

GuideNodeAPI& GuideNodeAPI::GetInstance() {
    return GuideNodeManager::GetInstance().Api();
}

void GuideNodeAPI::SaveGuideNode(const std::string& data) {
    PostUnnoticed("/users/guide_saveCompleted", {{"guideNodeInfo", data}}, {});
}

void GuideNodeAPI::GetGuideDorin(const DataHandler& done) {
    PostUnnoticed("/miner/getInitDiamond", {}, done);
}

void GuideNodeAPI::SendGuideDorin(const DataHandler& done) {
    PostUnnoticed("/miner/checkAndAddInitDiamond", {}, done);
}

void GuideNodeAPI::PostUnnoticed(std::string_view path, const Table& fields, const DataHandler& done) {
    auto request = GetEndPoint().Post(path);
    request->AddData(fields);
    // The lambda copies the handler, as the answer may arrive after this call has returned, and
    // drops the string that comes with the result.
    Send(std::move(request), [done](const std::string&, const Value& result) { done(result); });
}

}  // namespace game
