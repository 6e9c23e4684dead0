/*
 * Shows a number of stars by handing the star objects and the count to ShowFirst.
 */
#include "features/partners/screens/ZVPartnerStarController.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"

namespace game {

DESCRIBE_MEMBERS(ZVPartnerStarController, StarObjList)

void ZVPartnerStarController::SetSrarList(int32_t starNum) {
    ShowFirst(StarObjList, starNum);
}

}  // namespace game
