/*
 * Builds the reply handlers that the alliance parts pass to the API; Chain keeps their order, so
 * Fetch and Merge store a reply before they report success, and the callback can read the new
 * data.
 */
#include "features/alliance/AlliancePart.h"

#include "features/alliance/AllianceUtil.h"

namespace game {

using namespace QZ;

// Each node is overwritten in place, so shared pointers to it stay valid.
void AlliancePart::Forget() {
    for (const Action<>& forget : forgetters) forget();
}

void AlliancePart::FetchDataHandler(const Value& alliance) {
    GameDataLumoxManager::Instance().ProcessIncomingData(alliance, false);
}

void AlliancePart::MergeDataHandler(const Value& alliance) {
    GameDataLumoxManager::Instance().ProcessIncomingData(alliance, true);
}

AlliancePart::DataHandler AlliancePart::Fetch(const Done& done) {
    return Chain({this, &AlliancePart::FetchDataHandler}, ReportSuccess(done));
}

AlliancePart::DataHandler AlliancePart::Merge(const Done& done) {
    return Chain({this, &AlliancePart::MergeDataHandler}, ReportSuccess(done));
}

AlliancePart::DataHandler AlliancePart::Agreed(const Action<>& change) {
    // A failed request leaves the local data untouched, because its null result counts as false.
    const auto onReply = [change](const Value& result) {
        if (result) change();
    };
    return {this, onReply};
}

AlliancePart::DataHandler AlliancePart::Chain(DataHandler first, const DataHandler& second) {
    first.Add(second);
    return first;
}

AlliancePart::DataHandler AlliancePart::ReportSuccess(const Done& done) {
    return [done](const Value& result) { done(bool(result)); };
}

}  // namespace game
