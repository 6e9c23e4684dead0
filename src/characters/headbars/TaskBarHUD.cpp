/*
 * Picks the mark's sprite from the state of the task.
 */
#include "characters/headbars/TaskBarHUD.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(TaskBarHUD, mark, imark, igraymark, qmark, qgraymark)
DESCRIBE_MEMBERS(TaskBarHUDController)

void TaskBarHUD::SetBarState(const Value& data, bool) {
    // Without data the mark stays as it was; the bool parameter has no say here.
    if (data.IsNone() || !mark) return;
    const std::map<std::string, std::string> sprites{
        {"unacceptable", igraymark}, {"acceptable", imark}, {"running", qgraymark}, {"finished", qmark}};
    const auto found = sprites.find(QZ::Dot::String("state", data, ""));
    if (found != sprites.end()) mark->SetSpriteName(found->second);
    // An unknown or absent state hides the mark.
    mark->GetSceneObject().SetActive(found != sprites.end());
}

}  // namespace game
