/*
 * Keeps the player's objectives in step with the server. The list comes with the login data or, if
 * it is missing there, from a fetch, and answers to fetches and reports replace it as a whole.
 * They all pass through OnFetchedObjectives(), which also tells the listeners.
 */
#include "platform/rewards/ObjectivesManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(ObjectivesManager)

void ObjectivesAPI::ReportObjectives(const std::vector<ObjectiveReport>& updates, const Callback& callback) {
    Table byCategory;
    for (const ObjectiveReport& report : updates) {
        // Set() replaces an earlier entry of the category, so increments aren't added up: reports
        // of 1 and then 2 send 2, not 3.
        if (report.IsValid()) byCategory.Set(report.Category, Table{{"_id", report.Id}, {"n", report.Increment}});
    }
    Post("/objectives/report", {{"api", 1}, {"updates", byCategory}}, callback);
}

void ObjectivesManager::Initialize(const Config&) {
    api = std::make_unique<ObjectivesAPI>();
}

void ObjectivesManager::Connect() {
    const Value& data = LoginManager::Instance().LoginData()["sobjs"];
    // The game can do without them.
    if (!data.As<Table>()) return Sync([this](const Items&) { State = SubSystemState::Connected; });
    // The empty error marks success, so login data takes the same path as a reply and the
    // listeners hear of it too.
    OnFetchedObjectives("", data);
    State = SubSystemState::Connected;
}

void ObjectivesManager::Disconnect(bool isLogout) {
    // The next player must not see them.
    if (isLogout) objectives.clear();
}

void ObjectivesManager::Sync(const Action<const Items&>& callback) {
    api->FetchObjectives(TakeAndTell(callback));
}

void ObjectivesManager::Report(const std::vector<ObjectiveReport>& updates, const Action<const Items&>& callback) {
    api->ReportObjectives(updates, TakeAndTell(callback));
}

// The list is renewed and the listeners are told before the callback runs. It also runs after an
// error, which lets Connect() reach the Connected state when the fetch fails.
ServiceAPI::Callback ObjectivesManager::TakeAndTell(const Action<const Items&>& callback) {
    return {this, [this, callback](const std::string& error, const Value& data) {
                OnFetchedObjectives(error, data);
                callback(objectives);
            }};
}

void ObjectivesManager::OnFetchedObjectives(const std::string& error, const Value& data) {
    // Cleared before the error is looked at, so no old objectives remain after a failed request.
    objectives.clear();
    if (!error.empty()) Debug::LogError("OnFetchedObjectives {0}", error);
    for (const auto& [key, objective] : Dot::Object("", data)) objectives.emplace_back(objective);
    // An exception here would keep the login waiting for ever.
    Guarded("A listener of the objectives", [&] { OnFetchedObjectivesComplete(objectives); });
}

void ObjectivesManager::ResetObjectives() {
    const auto onReply = [this](const std::string& error, const Value&) {
        // A refused reset keeps the list. Neither outcome calls OnFetchedObjectivesComplete.
        if (error.empty()) objectives.clear();
        else Debug::LogError("Could not reset objectives: {0}", error);
    };
    api->ResetObjectives({this, onReply});
}

}  // namespace QZ::Lumox
