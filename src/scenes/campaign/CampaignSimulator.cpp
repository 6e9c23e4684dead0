/*
 * Queues canned campaign calls through SetNextAsyncCall, with contents that don't depend on the
 * caller's arguments. The single instance is created on first use, as a component on a scene
 * object of its own. Requests and RPCs are answered directly: one path succeeds, and an RPC gets
 * an error.
 */
#include "scenes/campaign/CampaignSimulator.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "service/Response.h"

namespace game {

DESCRIBE_MEMBERS(CampaignSimulator)

CampaignSimulator& CampaignSimulator::Instance() {
    static Global<Ref<CampaignSimulator>> instance;
    if (!*instance) *instance = &SceneObject::Create("_CampaignSimulator").Add<CampaignSimulator>();
    return **instance;
}

void CampaignSimulator::RequestStartCampaign() {
    const Table enemy{{"id", 1}, {"model", "MudImp"}, {"attack_min", 5}, {"attack_max", 10}, {"location", "Enemy_1"}};
    SetNextAsyncCall(0, "startCampaign", Table{{"enemy", enemy}});
}

void CampaignSimulator::RequestCampaignTransition() {
    SetNextAsyncCall(0, "campaignTransition", {});
}

void CampaignSimulator::RequestCombatTransition(float, float, float, float, const List&) {
    SetNextAsyncCall(0, "combatTransition", Table{{"enemies", List{"1", "2"}}});
}

void CampaignSimulator::HandleRequest(QZ::Lumox::Response& response) {
    // The flag is written for each request, so any other path is marked as failed.
    response.sucessful = response.request->uri().Path() == "/campaign/startCampaign";
}

void CampaignSimulator::HandleRPC(QZ::Lumox::SimulatedRPCData& data) {
    data.error = "RPC NOT SUPPORTED FOR CombatEventSimulator";
}

}  // namespace game
