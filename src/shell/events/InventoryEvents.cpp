/*
 * A static start hook subscribes a listener that passes the load type of an OnLoadClick on to
 * AnswerTooltip.
 */
#include "shell/events/InventoryEvents.h"

#include "service/Hooks.h"
#include "shell/events/EventManager.h"

namespace game {

static void TellWaitingSlot(const OnLoadClick& event) {
    AnswerTooltip(event.m_LoadType);
}

static const QZ::Lumox::HubStart start("OnLoadClick", [](const QZ::Lumox::Config&) {
    EventManager::AddListener<OnLoadClick>(&TellWaitingSlot);
});

}  // namespace game
