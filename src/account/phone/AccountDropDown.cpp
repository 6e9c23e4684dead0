/*
 * Shows a list of text entries and reports the pressed one to the caller's delegate. Toggle
 * creates the entries once and then only switches the object on or off. OnEntryClick passes on the
 * label and closes the list after a short flash.
 */
#include "account/phone/AccountDropDown.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/templates/constants/GameGlobalConfig.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

DESCRIBE_MEMBERS(AccountDropDown, AccountEntryTemplate, OnEntryClick)

void AccountDropDown::Toggle(const std::vector<std::string>& texts, const Delegate<void(Label&)>& onSelect) {
    // Replaced on each call, even though the entries stay.
    select = onSelect;
    if (!std::exchange(isCreateAccountRecord, true)) {
        for (const std::string& text : texts) {
            SceneObject& entry = GameUtils::InstantiateEx(*AccountEntryTemplate, &GetSceneObject(), "clone");
            entry.GetBelow<Label>(Search::All)->SetText(text);
        }
        // An empty first list keeps the drop-down closed for good, since the entries aren't
        // created again.
        hasEntries = !texts.empty();
    }
    GetSceneObject().SetActive(hasEntries && !GetSceneObject().IsActive());
}

void AccountDropDown::ToggleAreaCodes(const Delegate<void(Label&)>& onSelect) {
    Toggle({std::begin(GameGlobalConfig::phoneNumberPrefix), std::end(GameGlobalConfig::phoneNumberPrefix)}, onSelect);
}

std::string AccountDropDown::AreaCodeOf(const Label& entry) {
    // Skips the plus sign and takes two characters, so this only suits two-digit codes.
    return Utf16Substring(entry.GetText(), 1, 2);
}

void AccountDropDown::OnEntryClick() {
    // One handler serves every entry, so the pressed button tells which one it was.
    SceneObject& entry = Button::Current()->GetSceneObject();
    select(*entry.GetBelow<Label>());
    StartTask(FlashAndClose(entry.FindPath("SelectSprite")));
}

void AccountDropDown::OnDisabled() {
    GetSceneObject().SetActive(false);
}

Task AccountDropDown::FlashAndClose(Ref<SceneObject> selectSprite) {
    selectSprite->SetActive(true);
    co_await Seconds(0.07f);
    selectSprite->SetActive(false);
    GetSceneObject().SetActive(false);
}

}  // namespace game
