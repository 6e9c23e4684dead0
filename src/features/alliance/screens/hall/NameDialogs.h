#pragma once

#include "engine/ui/controls/TextInput.h"
#include "features/alliance/AllianceScreen.h"

namespace game {

/// Creates an alliance. The dialog closes when the player has joined, so that a refused name stays in the input.
class AllianceCreateUI : public AllianceScreen {
    DESCRIBE(AllianceCreateUI, AllianceScreen)
public:
    Ref<TextInput> input;
    Ref<Label> costLabel;

    void OnCreateButtonClick();
    void OnInputSubmit() { OnCreateButtonClick(); }

    void OnFocus() override;

protected:
    bool IsForMembersOnly() const override { return false; }

private:
    void OnAllianceAccountListener();
};

class AllianceRenameUI : public AllianceScreen {
    DESCRIBE(AllianceRenameUI, AllianceScreen)
public:
    Ref<TextInput> input;
    Ref<Label> costLabel;

    void OnRenameButtonClick();
    void OnRenameSubmit() { OnRenameButtonClick(); }

    void OnFocus() override;
};

/// Edits the alliance's notice.
class AllianceNoticeUI : public AllianceScreen {
    DESCRIBE(AllianceNoticeUI, AllianceScreen)
public:
    Ref<TextInput> input;

    void OnNoticeButtonClick();

    Task OnAddToStack() override;
};

}  // namespace game
