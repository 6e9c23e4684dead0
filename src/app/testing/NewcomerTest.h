/*
 * Drives the complete client by touches and typed text against a practice server that runs inside
 * the test. The helpers build on one another: `PlayUntil` runs frames until a condition holds,
 * `Read` and `Press` wait with it, and `Type`, `TypeSmsCode` and `Register` chain those into whole
 * dialogues. A helper therefore returns only after its controls have appeared and accepted the
 * touch, or throws with the texts on the screen. The server hands over SMS codes through a
 * callback, which shares `smsCode` with the test under a lock.
 */
#pragma once

#include "account/UIAccountController.h"
#include "app/CreateGame.h"
#include "app/testing/Frames.h"
#include "app/testing/ReadScreen.h"
#include "core/BuildConfig.h"
#include "engine/graph/StateMachine.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestUser.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/TextWidget.h"
#include "practice/Accounts.h"
#include "practice/GameServer.h"
#include "shell/events/GameStateEvents.h"
#include "shell/hierarchy/HierarchyHelper.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIStack.h"

#include <chrono>
#include <map>
#include <mutex>
#include <thread>

namespace game {

/// A new player in front of the complete client, from its start.
class NewcomerTest : public SceneTest {
protected:
    NewcomerTest() {
        practice::DeliverProgram();
        practice::ServeAccounts(server, [this](const std::string&, const std::string& code) {
            const std::lock_guard guard(smsLock);
            smsCode = code;
        });
        // The address must be in the configuration before the next line creates the game.
        QZ::GetBuildConfig().Set("apiServer", server.GetAddress());
        // The listener holds its own reference to the text, so it can still write if it outlives
        // this object.
        LogListeners().Add({&CreateGame(), [log = log](LogLevel, std::string_view line) { log->append(line); }});
    }

    /// Runs frames until the condition is true. `what` is only read after a timeout, so the condition can update it.
    static void PlayUntil(const std::string& what, const Delegate<bool()>& condition) {
        // On a busy machine, the server may need more time than 3000 frames take.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        // A wait fails only when both limits are used up: 3000 frames, which are 150 s of game
        // time at 0.05 s each, and 60 s of real time.
        for (int frame = 0; frame < 3000 || std::chrono::steady_clock::now() < end; ++frame) {
            if (condition()) return;
            RunFastFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        throw std::runtime_error("waited in vain for " + what + "; the screen says: " + ReadScreen());
    }

    static void Read(const std::string& text) {
        PlayUntil(text, [&] { return ReadScreen().find(text) != std::string::npos; });
    }

    /// Waits until the control can be pressed.
    void Press(const std::string& path) {
        std::string obstacle;
        PlayUntil(obstacle, [&] { return TryToPress(path, obstacle); });
    }

    /// Presses the control with this caption, wherever it is.
    void Tap(const std::string& caption) {
        std::string obstacle = "no such text";
        PlayUntil(obstacle, [&] {
            for (TextWidget* text : World::Get().GetAll<TextWidget>()) {
                if (!text->IsVisible() || text->GetPrintedText() != caption) continue;
                // The caption is often a child of the control, so this climbs until a box collider
                // is found below the object, or the root is reached.
                SceneObject* control = &text->GetSceneObject();
                while (control->GetParent() && !control->GetBelow<BoxCollider>()) control = control->GetParent();
                // If several texts have this caption, the next one is tried when this one can't be
                // pressed yet.
                if (TryToPress(GetTransformPath(*control), obstacle)) return true;
            }
            return false;
        });
    }

    void Type(const std::string& path, const std::string& text) {
        Press(path);
        // The old value is removed after the press and before typing, so the field ends up with
        // the new text alone.
        TestUser::Find(path).Get<TextInput>()->SetValue("");
        user.Type(text);
    }

    // Enters a wrong code first and then the real one, so every registration also passes through
    // the refusal.
    void TypeSmsCode() {
        Read("code was sent");
        Type("InputVerificationController/Container/Input", "000000");
        Read("The code is wrong.");
        // The message alone isn't enough: the right code is entered only when no request is
        // running.
        PlayUntil("the refusal", [] { return !UIAccountController::IsRequesting(); });
        // The lock is held just for the copy, so the callback isn't blocked while the frames of
        // `Type` run.
        std::unique_lock guard(smsLock);
        const std::string code = smsCode;
        guard.unlock();
        secrets.push_back(code);
        Type("InputVerificationController/Container/Input", code);
    }

    void ChoosePassword(const std::string& panel, const std::string& password) {
        secrets.push_back(password);
        Type(panel + "/Container/PasswordInput", password);
        Type(panel + "/Container/RePasswordInput", password);
        Press(panel + "/Container/OnSureBtnClick");
    }

    /// Registers a phone account, starting on the login panel, and logs in.
    void Register(const std::string& number, const std::string& password) {
        Press("OnRegisterAccountBtnClick");
        Type("UserPhoneInput", number);
        Press("OnBtnClick");
        TypeSmsCode();
        ChoosePassword("RegisterPasswordController", password);
        Press("LoginAccountUI/Container/OnEnterGameBtnClick");
    }

    void AcceptDialog(const std::string& text) {
        Read(text);
        // The path is taken from the dialog that is open after the text has appeared, and the
        // button gets a real touch.
        Press(GetTransformPath(UIStack::Instance()->GetDialog().acceptButton->GetSceneObject()));
    }

    static void WaitForGame() {
        PlayUntil("the game", [] { return GetGameFlow() && GetGameFlow()->GetActiveState(); });
    }

private:
    bool TryToPress(const std::string& path, std::string& obstacle) {
        // A control that can't be found throws. This becomes a false result, so the caller tries
        // again in the next frame and reports the last obstacle after a timeout.
        try {
            // A moving control isn't pressed, since the touch may miss it or be blocked.
            const Vec3 place = TestUser::Find(path).GetPosition();
            // Compares with the place at the previous try, and stores the new one. A control that
            // is tried for the first time usually needs a second frame, while one that has stayed
            // in place since an earlier press is clicked at once.
            const float moved = glm::length(place - std::exchange(places[path], place));
            obstacle = "\"" + path + "\" doesn't come to rest";
            if (moved > 0.01f || InputBlockerManager::Instance().isBlocking()) return false;
            user.Click(path);
            return true;
        } catch (const std::runtime_error& error) {
            obstacle = error.what();
            return false;
        }
    }

protected:
    // Guards `smsCode`, which the server's callback writes and `TypeSmsCode` reads.
    std::mutex smsLock;
    std::string smsCode;
    // The real SMS codes and the passwords used so far, in the order of their use.
    std::vector<std::string> secrets;
    const std::shared_ptr<std::string> log = std::make_shared<std::string>();
    // Declared after the lock and the code, so it is destroyed before them: its callback writes to
    // both.
    practice::Server server{{.key = QZ::RequireBuildConfig("apiKey")}};
    TestUser user;

private:
    /// The last known position of each control.
    std::map<std::string, Vec3> places;
};

}  // namespace game
