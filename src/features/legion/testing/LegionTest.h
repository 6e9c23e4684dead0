#pragma once

#include "core/json/JSON.h"
#include "features/alliance/AllianceScreen.h"
#include "service/Hub.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"

namespace game {

/// The practice player leads legion 17. Rowan (11) is a deputy, Lys (12) an elite, Hakon (13) a member.
class LegionTest : public GameTest {
protected:
    LegionTest() : GameTest(AllManagers()) {}

    static void Merge(std::string_view json) {
        GameDataLumoxManager::Instance().ProcessIncomingData(QZ::JSON::Parse(json), true);
    }

    template <class Screen>
    Screen& Find(const std::string& view) {
        AwaitReplies();
        return *GlobalMenuManager::Instance()->GetMenu<Screen>(view);
    }

    template <class Screen>
    Screen& Show(const std::string& view, const Value& param = {}) {
        OpenView(view, param);
        return Find<Screen>(view);
    }

    static bool IsShown(const std::string& view) {
        const UIController* screen = GlobalMenuManager::Instance()->GetMenu(view);
        return screen && screen->IsOpen();
    }

    /// True if a label on the screen has this text.
    bool Reads(const std::string& text) {
        AwaitReplies();
        return std::ranges::count(ui.GetSceneObject().GetAllBelow<Label>(), text, &Label::GetText) > 0;
    }

    void ExpectFailedRequest() {
        AwaitReplies();
        EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("failed")));
    }
};

}  // namespace game
