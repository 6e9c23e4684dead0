/*
 * Builds the list of functions that an NPC offers and carries out the chosen one. SetMenuData()
 * gathers them from the NPC's row and adds the task from the menu data, if there is one. MayOpen()
 * must approve a slot before OpenFunc() runs it, which branches on ui_model to the task chase, the
 * cart delivery, the task's callback or the general function opener. Delivery works on the shared
 * AllianceEscort state and not on this object, so its replies can arrive after the menu has gone.
 */
#include "scenes/npcs/NpcFunctions.h"

#include "characters/control/EnemyController.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/data/AllianceDart.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/npcs/NpcTaskDataLookup.h"
#include "shell/util/objects/GameUtils.h"
#include "shell/util/values/Awards.h"

#include <utility>

namespace game {

using namespace QZ;

constexpr int32_t kNpcHasNoTask = 902015;

bool NpcFunctions::IsCartUnderWay() {
    // The order matters: the cart's state is read only once a transfer is known to be running.
    return AllianceUtil::IsInTransferDart() &&
           AllianceEscort::Instance().DartData->State == eAllianceDartCurrentState::Transfering;
}

void NpcFunctions::SetMenuData(const Value& menuData) {
    // Missing values fall back to the present ones, so empty data refreshes the list for the same
    // NPC. The task has no such fallback.
    npc = Dot::String("npc", menuData, npc);
    scene = Dot::String("scene", menuData, scene);
    taskData = Dot::Find("task", menuData);
    // Cleared before the early returns, so that no functions of an earlier NPC remain when the new
    // one isn't found.
    m_Functions.clear();
    if (npc.empty() || scene.empty()) return;
    const auto row = SceneTemplateManager::GetMainLandsNPCData(scene, npc);
    if (!row) return Debug::LogError("Tabel did not have npc={0} in scene={1}", npc, scene);

    // An id of 0 or less is an empty place in the row. The rest keep the row's order, and
    // "DeliveryDart" is left out unless a cart is under way.
    for (const int32_t id : {row->func_id_1, row->func_id_2, row->func_id_3}) {
        const auto function = id > 0 ? FuncTemplateManager::Instance().GetFunc(id) : nullptr;
        if (function && (function->ui_model != "DeliveryDart" || IsCartUnderWay())) m_Functions.push_back(*function);
    }
    if (!taskData.As<Table>()) return;
    const std::string line =
        Format("[{0}]{1}", Localizer::GetString("ID_MAIN_LINE"), Dot::String("taskName", taskData, ""));
    // This entry has no id; OpenFunc() recognises it by the ui_model "task" and runs the callback
    // from the menu data.
    m_Functions.push_back({.ui_model = "task", .display_name = line});
}

bool NpcFunctions::MayOpen(size_t slot) const {
    // This also refuses a negative slot from the button handlers, since it turns into a huge
    // size_t.
    if (slot >= m_Functions.size()) return false;
    const FuncTemplate& function = m_Functions[slot];
    if (function.ui_model != "SpecialActivity") return true;
    for (const auto& [activity, closedMessage] : {std::pair(9001, 902139), std::pair(9002, 902140)}) {
        // A parameter of "9001" outside the time of that activity shows message 902139 and is
        // refused. A parameter that matches neither pair is allowed.
        if (function.parameter != ToText(activity) || ActivityUtil::IsTimeOk(activity)) continue;
        ShowMessage(closedMessage);
        return false;
    }
    return true;
}

void NpcFunctions::OpenFunc(size_t slot) const {
    // at() throws for a slot outside the list, so MayOpen() has to be asked first.
    const FuncTemplate& function = m_Functions.at(slot);
    if (function.ui_model == "TaskChase") return OpenTaskChase(function);
    if (function.ui_model == "DeliveryDart") return DeliveryDart();
    if (function.ui_model != "task")
        return FuncTemplateManager::OpenFunc(function.id,
                                             function.parameter.empty() ? Value() : Value(function.parameter));
    if (const auto* callback = Dot::Find("callback", taskData).AsFunction()) (*callback)({});
}

void NpcFunctions::OpenTaskChase(const FuncTemplate& function) const {
    const EnemyController* controller = SceneLogicManager::CurrentSceneLogic().GetEnemyController(npc);
    if (!controller) return;
    // The task id comes from a component below the NPC's object. An NPC that isn't in the scene is
    // passed over silently, while one without a task id gives a message.
    const auto* mark = controller->GetSceneObject().GetBelow<NpcTaskDataLookup>();
    if (!mark || mark->DefaultDataID().empty()) return ShowMessage(kNpcHasNoTask);
    FuncTemplateManager::OpenFunc(function.id, Table{{"taskid", mark->DefaultDataID()}});
}

void NpcFunctions::DeliveryDart() {
    if (!IsCartUnderWay()) return Debug::LogError("DeliveryDart cannot");
    // If the id isn't known yet, it is requested first. The callback ignores its flag and judges
    // success by whether an id is there afterwards.
    const std::string knownId = AllianceEscort::Instance().TransferDartInfo->GetCurrentDartId();
    if (!knownId.empty()) return DeliveryDart(knownId);
    AllianceEscort::Instance().GetTransferInfo([](bool) {
        const std::string id = AllianceEscort::Instance().TransferDartInfo->GetCurrentDartId();
        if (id.empty()) Debug::LogError("GetCurrentDartId fail");
        else DeliveryDart(id);
    });
}

static void OnDartCompleted(const Value& reply) {
    // A reply that isn't a table changes no state, so the cart still counts as under way. On
    // success the state becomes None, which makes IsCartUnderWay() false and takes delivery off
    // later lists.
    if (!reply.As<Table>()) return Debug::LogError("DeliveryDart fail");
    AllianceEscort& escort = AllianceEscort::Instance();
    escort.TransferDartInfo->SetCurrentDartState(eAllianceTransferState::Finished);
    escort.DartData->State = eAllianceDartCurrentState::None;
    GameUtils::ShowAwardMsg(GameUtils::ParseAwardArr(Dot::Find("completeAward", reply)));
}

void NpcFunctions::DeliveryDart(const std::string& dartId) {
    // Finish() is called before Complete(), and the reply to Complete() alone updates the state
    // and shows the awards.
    AllianceEscort::Instance().Finish(dartId);
    AllianceEscort::Instance().Complete(dartId, OnDartCompleted);
}

}  // namespace game
