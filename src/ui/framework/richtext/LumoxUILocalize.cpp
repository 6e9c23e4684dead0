/*
 * Translates a key and writes the result to the widget on the same object, as a caption or as a
 * picture's name. This happens at the start and each time the object is enabled afterwards.
 */
#include "ui/framework/richtext/LumoxUILocalize.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

DESCRIBE_MEMBERS(LumoxUILocalize, key)

void WriteCaption(TextWidget& label, const std::string& text) {
    auto* input = label.GetSceneObject().GetInParents<TextInput>();
    // An input above the label isn't enough: other labels below it are written directly.
    const bool isPlaceholder = input && input->label.Get() == &label;
    if (isPlaceholder) input->SetDefaultText(text);
    else label.SetText(text);
}

template <class AnySprite>
static void ShowPicture(AnySprite& sprite, const std::string& name) {
    auto* button = sprite.GetSceneObject().template GetInParents<Button>();
    // The button keeps its own normal picture and could put the old one back if only the sprite
    // changed.
    if (button && button->target == &sprite) button->SetNormalSprite(name);
    sprite.SetSpriteName(name);
    sprite.MakePixelPerfect();
}

void LumoxUILocalize::SetValue(const std::string& value) {
    if (value.empty()) return;
    const SceneObject& object = GetSceneObject();
    if (auto* label = object.Get<TextWidget>()) {
        WriteCaption(*label, value);
    } else if (auto* sprite = object.Get<Sprite>()) {
        ShowPicture(*sprite, value);
    } else if (auto* dynamic = object.Get<DynamicUISprite>()) {
        ShowPicture(*dynamic, value);
    }
}

void LumoxUILocalize::OnLocalize() {
    const auto* label = GetSceneObject().Get<Label>();
    // The label's text is taken as the key only once, before the translation overwrites it.
    if (key.empty() && label) key = label->GetText();
    if (!key.empty()) SetValue(QZ::Localizer::GetString(key));
}

void LumoxUILocalize::OnEnabled() {
    // The first enabling comes before the start, which translates by itself.
    if (hasStarted) OnLocalize();
}

void LumoxUILocalize::OnStarted() {
    hasStarted = true;
    OnLocalize();
}

}  // namespace game
