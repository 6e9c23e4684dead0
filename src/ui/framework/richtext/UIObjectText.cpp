/*
 * Takes a text from below the object it belongs to, puts it into the UI's container and gives its
 * UnitHUD an anchor to follow.
 */
#include "ui/framework/richtext/UIObjectText.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextWidget.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/widgets/UnitHUD.h"

namespace game {

DESCRIBE_MEMBERS(UIObjectText)

void UIObjectText::Init(const std::string& text, const Colour& color) {
    const auto* ui = UIHierarchyHelper::Instance();
    SceneObject& object = GetSceneObject();
    // This has to be read before SetParent, which replaces the parent.
    SceneObject* followed = object.GetParent();
    if (!ui || !followed) return;

    SetText(text);
    object.Get<TextWidget>()->SetColour(color);
    object.SetParent(ui->dynamicContainer.Get(), false);
    object.SetLocalPosition(Vec3(0));
    object.SetLocalAngles(Vec3(0));
    object.SetLocalScale(Vec3(1));

    constexpr const char* kAnchor = "HUDAnchor";
    // An anchor that exists is used again, so several texts of one object share it and a model can
    // bring its own.
    SceneObject* anchor = followed->FindPath(kAnchor);
    if (!anchor) anchor = &SceneObject::Create(kAnchor, followed);
    if (auto* hud = object.Get<UnitHUD>()) hud->target = anchor;
}

void UIObjectText::SetText(const std::string& text) {
    if (auto* label = GetSceneObject().Get<TextWidget>()) label->SetText(text);
}

}  // namespace game
