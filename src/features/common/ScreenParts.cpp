/*
 * Copies, shows and destroys scene objects for screens, and wraps the calls for opening views and
 * reporting errors. Lists filled with AddCopy or AddCopyAt can be cleared by DestroyAll before
 * they are built again. ShowFailure ends in ShowNotice unless the response was dropped or is
 * fatal.
 */
#include "features/common/ScreenParts.h"

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "service/Hub.h"
#include "service/Response.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/InputBlockerManager.h"

#include <utility>

namespace game {

SceneObject& ScreenParts::AddCopy(const SceneObject& original, SceneObject& parent, std::string name) {
    SceneObject& copy = Clone(original, &parent);
    copy.SetName(std::move(name));
    // The original may be a hidden template, so the copy is activated explicitly.
    copy.SetActive(true);
    return copy;
}

SceneObject& ScreenParts::AddCopyAt(const SceneObject& original, SceneObject& parent, std::string name,
                                    const Vec2& position) {
    SceneObject& copy = AddCopy(original, parent, std::move(name));
    copy.SetLocalPosition(Vec3(position, 0));
    return copy;
}

void ScreenParts::DestroyAll(std::vector<Ref<SceneObject>>& objects) {
    // The list is emptied before the first object is touched, so anything that deactivation
    // triggers finds no half-destroyed entries in it.
    for (const Ref<SceneObject>& object : std::exchange(objects, {})) {
        if (!object) continue;
        // The object exists until the end of the frame, and must not be found instead of a new one with the same name.
        object->SetActive(false);
        object->SetName("");
        Destroy(object.Get());
    }
}

void ScreenParts::ShowFirst(const std::vector<Ref<SceneObject>>& objects, int64_t count) {
    // A count of 0 or less hides all, and one above the size shows all. Unlike in DestroyAll, each
    // reference must be set.
    for (int64_t i = 0; i < std::ssize(objects); ++i) objects[i]->SetActive(i < count);
}

void ScreenParts::SetShown(const Component& part, bool isShown) {
    part.GetSceneObject().SetActive(isShown);
}

std::vector<ShowItemData> ScreenParts::ToDrops(const std::vector<std::string>& itemIds) {
    std::vector<ShowItemData> drops;
    for (const std::string& id : itemIds) {
        // Empty ids are skipped, so the result can be shorter than the input and its indices
        // needn't match.
        if (!id.empty()) drops.push_back({.type = "gaminventory", .id = id});
    }
    return drops;
}

void ScreenParts::OpenGuarded(const std::string& viewname, const Value& param) {
    // Input is blocked first, so the block already holds while the view opens.
    BlockInput(0.5f);
    GlobalMenuManager::Instance()->Open(viewname, param);
}

void ScreenParts::BlockInput(float seconds) {
    InputBlockerManager::Instance().Block(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION, seconds);
}

void ScreenParts::ShowNotice(const std::string& title, const std::string& text, const std::string& button) {
    MessageDialog::Show({.title = title,
                         .content = text,
                         .ok = button,
                         .hideHeader = title.empty(),
                         .hideCancelButton = true,
                         .hideCloseButton = true,
                         .alignment = Alignment::Center});
}

void ScreenParts::ShowFailure(const QZ::Lumox::Response& response, const std::string& title,
                              const std::string& button) {
    // The order matters: a dropped response stays silent even if it is also fatal, and a fatal one
    // goes to the hub without a message box.
    if (response.dropped) return;
    if (response.fatal) return QZ::Lumox::Hub::Instance().FatalError(response.localizedError());
    ShowNotice(title, response.localizedError(), button);
}

}  // namespace game
