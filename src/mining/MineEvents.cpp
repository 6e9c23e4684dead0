/*
 * Keeps the one list of listeners that RefreshTotalSuanli hands out by reference.
 */
#include "mining/MineEvents.h"

#include "engine/base/Global.h"

namespace game {

QZ::Action<>& ChargeEven::RefreshTotalSuanli() {
    static Global<QZ::Action<>> listeners;
    return *listeners;
}

}  // namespace game
