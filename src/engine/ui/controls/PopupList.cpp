/*
 * Opens a list of choices on a click and closes it on a choice, a second click or the loss of the
 * selection. Open builds a panel with one clickable line per item and keeps it in list; the
 * handler of a line closes the list and hands its text to SetValue, which runs onChange if the
 * value is a new one.
 */
#include "engine/ui/controls/PopupList.h"

#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Reporter.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/UIRoot.h"

namespace engine {

DESCRIBE_MEMBERS(PopupList, items, value, isLocalised, onChange)

PopupList* PopupList::Current() {
    return Reporter<PopupList>::Current();
}

void PopupList::SetValue(std::string newValue) {
    // Choosing the current value again reports nothing.
    if (value == newValue) return;
    value = std::move(newValue);
    Reporter<PopupList>::Run(*this, onChange);
}

void PopupList::Open() {
    const auto* root = GetSceneObject().GetInParents<UIRoot>();
    if (IsOpen() || !root) return;
    constexpr int kWidth = 240, kLineHeight = 40;

    // Below the root, so that no panel around the control cuts it off.
    list = &SceneObject::Create("Drop-down List", &root->GetSceneObject());
    // Set in world space, so that the list appears at the control although it hangs below the
    // root.
    list->SetPosition(GetSceneObject().GetPosition());
    list->SetLayer(GetSceneObject().GetLayer());
    const auto* around = GetSceneObject().GetInParents<Panel>();
    auto& panel = list->Add<Panel>();
    panel.sortingOrder = around->sortingOrder + 1;
    int y = 0;
    for (const std::string& item : items) {
        // Lowered before use, so the lines lie below the control: the first at -40, the second at
        // -80.
        y -= kLineHeight;
        auto& line = SceneObject::Create(item, list.Get());
        line.SetLocalPosition({0, y, 0});
        line.SetLayer(list->GetLayer());
        auto& body = line.Add<Sprite>();
        body.SetSpriteName("Line");
        body.SetSize(kWidth, kLineHeight);
        line.Add<BoxCollider>();
        // Comes after the size and the collider, since it fits the one to the other.
        body.ResizeCollider();
        auto& label = SceneObject::Create("Label", &line).Add<Label>();
        label.SetSize(kWidth, kLineHeight);
        label.SetDepth(1);
        label.SetText(item);
        // The handler holds its own copy of the text, so later changes to items don't alter what
        // an open line chooses.
        EventListener::Get(line).onClick.Add(this, [this, item](SceneObject&) {
            Close();
            SetValue(item);
        });
    }
}

void PopupList::Close() {
    Destroy(list.Get());
    list = nullptr;
}

void PopupList::OnClick() {
    if (!IsActiveAndEnabled()) return;
    if (IsOpen()) Close();
    else Open();
}

void PopupList::OnSelect(bool isSelected) {
    // A press on a line of the list takes the selection, too.
    const UITouch* touch = UIEvents::CurrentTouch();
    // Without this exception the press would close the list before the click could choose the
    // line.
    const bool isOwn = touch && touch->pressed && list && touch->pressed->IsBelow(*list);
    if (!isSelected && !isOwn) Close();
}

}  // namespace engine
