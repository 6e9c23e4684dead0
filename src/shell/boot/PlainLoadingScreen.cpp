/*
 * Shows at most one loading page, which Show and Hide share through a global reference.
 */
#include "shell/boot/PlainLoadingScreen.h"

#include "content/texts/Localizer.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(PlainLoadingScreen, text)

static Global<Ref<SceneObject>> shown;

void PlainLoadingScreen::Show() {
    if (*shown) return;
    UIHierarchyHelper* ui = UIHierarchyHelper::Instance();
    *shown = &Clone(*LoadAsset<SceneObject>("PlainLoadingScreen"), ui ? &ui->GetSceneObject() : nullptr);
}

// Leaves the reference as it is, so a later Show relies on it reading as empty once the object is
// destroyed.
void PlainLoadingScreen::Hide() {
    Destroy(shown->Get());
}

void PlainLoadingScreen::OnCreated() {
    text->SetText(QZ::Localizer::GetString("ID_LOADING"));
}

}  // namespace game
