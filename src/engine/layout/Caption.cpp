/*
 * Writes translated texts to labels and remembers the last one, so that a change of language
 * replaces only a text that still equals it. Without a translator the id itself is shown.
 */
#include "engine/layout/Caption.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/TextWidget.h"

namespace engine {

DESCRIBE_MEMBERS(Caption, id, shown, OnLocalize)

// Set before main(), and never after that.
static constinit std::string (*translator)(const std::string&) = nullptr;

bool Caption::SetTranslator(std::string (*translate)(const std::string& id)) {
    translator = translate;
    return true;
}

void Caption::Show(std::string textId) {
    id = std::move(textId);
    shown = translator ? translator(id) : id;
    GetSceneObject().Get<TextWidget>()->SetText(shown);
}

void Caption::OnLocalize() {
    const std::string text = translator ? translator(id) : id;
    if (text == shown) return;
    auto* label = GetSceneObject().Get<TextWidget>();
    auto* input = GetSceneObject().GetInParents<TextInput>();
    // For the label of a text input, the input's default text is compared and changed instead of
    // the label's present text.
    if (input && input->label.Get() == label) {
        if (input->GetDefaultText() == shown) input->SetDefaultText(text);
    } else if (label && label->GetText() == shown) {
        label->SetText(text);
    }
    shown = text;
}

}  // namespace engine
