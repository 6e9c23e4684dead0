#pragma once

#include "engine/base/system/Log.h"
#include "engine/scene/World.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/testing/PressHunt.h"

#include <mutex>

namespace game {

/// Presses everything as a player in a hurry does: twice at the same place before the server has answered, and then
/// once, going back before the answer. It tells what a patient player doesn't meet: requests that arrive twice, errors,
/// results and texts that never come, and input that stays blocked.
class HurryHunt : public PressHunt, public Tracked {
public:
    using PressHunt::PressHunt;

    void Run() override {
        LogListeners().Add({this, [this](LogLevel level, std::string_view line) {
                                const std::lock_guard guard(lock);
                                if (level == LogLevel::Error) errors.emplace(line);
                            }});
        PressHunt::Run();
    }

private:
    /// Of one kind and press: a screen that doesn't open has dozens of texts.
    static constexpr int kMostTold = 3;

    struct Outcome {
        std::vector<std::string> requests;
        /// What was on the screen since the press, if only for a moment.
        std::set<Text> texts;
        /// The player's data in the end.
        std::map<std::string, std::string> data;
        std::set<std::string> errors;
        std::string blocked;
    };

    bool Try(const Way& way) override {
        const Sight before = Look();
        const Outcome patient = Press(way.back(), [](auto&) {});
        if (patient.requests.empty()) return false;

        if (GoAfresh(way)) {
            const Outcome twice = Press(way.back(), [](const Vec2& place) { Tap(place); });
            CompareTwice(way, patient, twice);
        }
        if (GoAfresh(way)) {
            std::string left;
            const Outcome gone = Press(way.back(), [&](auto&) { left = GoBack(way.back()); });
            CompareGone(way, before, patient, gone, left);
        }
        game.LogInAgain();
        return true;
    }

    /// Presses a control, and does something else before the server answers.
    Outcome Press(const std::string& path, const std::function<void(const Vec2& place)>& meanwhile) {
        using namespace std::literals;
        const auto controls = FindReachableControls();
        const auto control = std::ranges::find(controls, path, &ReachableControl::path);
        if (control == controls.end()) return {};
        TakeRequests();
        TakeErrors();
        Outcome outcome;
        game.Delay("", 300ms);
        Tap(path);
        RunFrame(0.05f);
        meanwhile(control->place);
        RunFrame(0.05f);
        game.Delay("", 0ms);
        settle([&] { Read(outcome.texts); });

        outcome.requests = TakeRequests();
        outcome.errors = TakeErrors();
        outcome.data = Look().data;
        const std::string blocked = InputBlockerManager::Instance().GetStatus();
        if (blocked != "None") outcome.blocked = blocked;
        if (!World::Get().GetAll<UILoadingSpinner>().empty()) outcome.blocked += "the spinner";
        return outcome;
    }

    /// By the back button, or by the back key where none can be reached. Returns the path of the screen that was left.
    static std::string GoBack(const std::string& pressed) {
        constexpr int kFramesOfAClosingDialog = 10;
        for (int i = 0; i < kFramesOfAClosingDialog; ++i) {
            for (const ReachableControl& control : FindReachableControls()) {
                if (!control.path.ends_with("/backButton")) continue;
                const std::string screen = FindScreen(control.path);
                Tap(control.path);
                return screen;
            }
            RunFrame(0.05f);
        }
        GetInput().PressKey(Key::Escape);
        GetInput().ReleaseKey(Key::Escape);
        return FindScreen(pressed);
    }

    static std::string FindScreen(const std::string& path) {
        std::string found;
        for (const StackableScreen* screen : World::Get().GetAll<StackableScreen>()) {
            const std::string above = GetTransformPath(screen->GetSceneObject()) + "/";
            if (path.starts_with(above) && above.size() > found.size()) found = above;
        }
        return found;
    }

    static void CompareTwice(const Way& way, const Outcome& patient, const Outcome& twice) {
        for (const std::string& path : std::set(twice.requests.begin(), twice.requests.end())) {
            if (std::ranges::count(twice.requests, path) > std::ranges::count(patient.requests, path))
                Tell(way, patient.requests, "TWICE " + path);
        }
        TellNews(way, patient, "TWICE", twice.texts, patient.texts);
        CompareTrouble(way, patient, twice, "TWICE ");
    }

    static void CompareGone(const Way& way, const Sight& before, const Outcome& patient, const Outcome& gone,
                            const std::string& left) {
        std::set<Text> told = patient.texts;
        std::erase_if(told,
                      [&](const Text& text) { return text.path.starts_with(left) || Contains(before.texts, text); });
        TellNews(way, patient, "UNTOLD", told, gone.texts);
        int lost = 0;
        for (const auto& [field, text] : patient.data) {
            const std::string was = Find(before.data, field);
            const bool isLost = text != was && Find(gone.data, field) == was;
            if (isLost && ++lost <= kMostTold) Tell(way, patient.requests, "LOST " + field);
        }
        CompareTrouble(way, patient, gone, "GONE ");
    }

    /// The first texts that the other outcome lacks.
    static void TellNews(const Way& way, const Outcome& patient, const std::string& how, const std::set<Text>& texts,
                         const std::set<Text>& others) {
        int told = 0;
        for (const Text& text : texts) {
            if (!IsSentence(text) || Contains(others, text) || ++told > kMostTold) continue;
            Tell(way, patient.requests, how + " " + Write(text));
        }
    }

    static void CompareTrouble(const Way& way, const Outcome& patient, const Outcome& hasty, const std::string& how) {
        for (const std::string& error : hasty.errors) {
            if (!patient.errors.contains(error)) Tell(way, patient.requests, how + "ERROR " + error);
        }
        if (hasty.blocked != patient.blocked) Tell(way, patient.requests, how + "BLOCKED by " + hasty.blocked);
    }

    static std::string Find(const std::map<std::string, std::string>& data, const std::string& field) {
        const auto found = data.find(field);
        return found == data.end() ? "" : found->second;
    }
    /// Counters and amounts differ from press to press.
    static bool IsSentence(const Text& text) {
        return std::ranges::any_of(text.text,
                                   [](unsigned char letter) { return letter > 127 || std::isalpha(letter); });
    }
    static bool Contains(const std::set<Text>& texts, const Text& text) {
        return std::ranges::find(texts, text.text, &Text::text) != texts.end();
    }

    std::set<std::string> TakeErrors() {
        const std::lock_guard guard(lock);
        return std::exchange(errors, {});
    }

    /// Other threads log, too.
    std::mutex lock;
    std::set<std::string> errors;
};

}  // namespace game
