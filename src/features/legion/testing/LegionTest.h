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

    /// Runs frames until all requests are answered, including those that the replies cause.
    void AwaitReplies() {
        for (int round = 0; round < 5; ++round) {
            RunFrames(2, 0.1f);
            RunFramesUntil(practice::GameServer::IsIdle);
        }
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

    /// These fields, as JSON, of the requests to this path since the last call.
    std::vector<std::string> TakeFields(const std::string& path, std::initializer_list<const char*> names) {
        AwaitReplies();
        std::vector<std::string> found;
        for (const auto& request : game.TakeRequests()) {
            if (request.path != path) continue;
            List fields;
            for (const char* name : names) fields.Add(request.data[name]);
            found.push_back(QZ::JSON::Stringify(fields).value());
        }
        return found;
    }

    void ExpectFailedRequest() {
        AwaitReplies();
        EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("failed")));
    }
};

}  // namespace game
