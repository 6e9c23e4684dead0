/*
 * Shows a dialog as a copy of the asset "PlainDialog" and reports the player's choice. Show makes
 * the copy and Fill hands it the texts and the callback, which Answer calls later.
 */
#include "shell/boot/PlainDialog.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(PlainDialog, title, text, accept, decline, OnAccept, OnDecline)

void PlainDialog::Show(const Dialog& dialog) {
    // Also logged, for clients that run without a window.
    LogInfo("Dialog: " + dialog.text);
    // Without a UIHierarchyHelper, the dialog is created without a parent.
    UIHierarchyHelper* ui = UIHierarchyHelper::Instance();
    SceneObject& shown = Clone(*LoadAsset<SceneObject>("PlainDialog"), ui ? &ui->GetSceneObject() : nullptr);
    shown.SetName("PlainDialog");
    shown.Get<PlainDialog>()->Fill(dialog);
}

// An empty text hides the whole button, so a dialog without a decline text offers only the other
// one.
static void SetLabel(Button& button, const std::string& text) {
    button.GetSceneObject().GetBelow<Label>(Search::All)->SetText(text);
    button.GetSceneObject().SetActive(!text.empty());
}

void PlainDialog::Fill(const Dialog& dialog) {
    title->SetText(dialog.title);
    text->SetText(dialog.text);
    SetLabel(*accept, dialog.accept);
    SetLabel(*decline, dialog.decline);
    onAnswer = dialog.onAnswer;
    isLasting = dialog.isLasting;
}

void PlainDialog::Answer(bool accepted) {
    // Declining closes every dialog, but accepting leaves a lasting one open, so it can be
    // answered again.
    if (!accepted || !isLasting) Destroy(&GetSceneObject());
    onAnswer(accepted);
}

}  // namespace game
