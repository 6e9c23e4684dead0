#pragma once

#include "engine/base/text/Text.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "gamedata/PlayerData.h"
#include "practice/GameServer.h"
#include "service/Hub.h"
#include "shell/hierarchy/HierarchyHelper.h"
#include "ui/testing/ScreenCheck.h"

#include <algorithm>
#include <compare>
#include <deque>
#include <functional>
#include <iostream>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace game {

/// Base of the hunts that press everything where a tour line leads, and then what those presses have shown.
class PressHunt {
public:
    /// Opens the screen where the hunt begins; false if that fails.
    using Arrive = std::function<bool()>;
    /// Lets frames pass until the server has answered and nothing moves, and calls back after each.
    using Settle = std::function<void(const std::function<void()>& onFrame)>;
    /// Controls that mustn't be pressed, by their paths.
    using IsSpared = std::function<bool(const std::string& path)>;

    PressHunt(practice::GameServer& game, Arrive arrive, Settle settle, IsSpared isSpared)
        : game(game), settle(std::move(settle)), arrive(std::move(arrive)), isSpared(std::move(isSpared)) {}
    virtual ~PressHunt() = default;

    virtual void Run() {
        constexpr size_t kMostPresses = 60, kDeepest = 2;
        std::deque<Way> ways{{}};
        for (size_t presses = 0; !ways.empty(); ways.pop_front()) {
            const Way way = ways.front();
            if (!Go(way)) continue;
            for (const std::string& path : FindNewControls(way)) {
                if (isSpared(path) || !known.insert(path).second || ++presses > kMostPresses) continue;
                Way next = way;
                next.push_back(path);
                if (!Go(way)) break;
                if (!Try(next) && next.size() < kDeepest) ways.push_back(next);
            }
        }
    }

protected:
    /// The controls that are pressed one after the other.
    using Way = std::vector<std::string>;

    struct Text {
        /// The widget's path.
        std::string path;
        std::string text;
        auto operator<=>(const Text&) const = default;
    };
    /// The player's data, and the texts on the screen.
    struct Sight {
        std::map<std::string, std::string> data;
        std::set<Text> texts;
    };

    /// Presses the last control of a way whose others have been pressed. False when that asked the server nothing.
    virtual bool Try(const Way& way) = 0;

    bool Go(const Way& way) {
        if (QZ::Lumox::Hub::Instance().State() != QZ::Lumox::HubState::Connected) game.LogInAgain();
        if (!arrive()) return false;
        start = FindPaths();
        for (const std::string& path : way) {
            start = FindPaths();
            if (!Tap(path)) return false;
            settle({});
        }
        return true;
    }
    /// The login gives the player back what the presses before have spent.
    bool GoAfresh(const Way& way) {
        game.LogInAgain();
        return Go(Way(way.begin(), way.end() - 1));
    }

    static bool Tap(const std::string& path) {
        const auto controls = FindReachableControls();
        const auto control = std::ranges::find(controls, path, &ReachableControl::path);
        if (control == controls.end()) return false;
        Tap(control->place);
        if (control->isInput) GetInput().Type("12");
        return true;
    }
    static void Tap(const Vec2& place) {
        GetInput().PressFinger(0, place);
        RunFrame(0.05f);
        GetInput().Release(0);
    }

    static Sight Look() {
        Sight sight;
        Flatten(GetPlayerData(), "", sight.data);
        // Some requests leave the refusal itself there.
        for (const char* field : {".serverError", ".fatal", ".retry"}) sight.data.erase(field);
        Read(sight.texts);
        return sight;
    }

    static void Read(std::set<Text>& texts) {
        for (const UIRoot* root : UIRoot::GetAll()) {
            for (const TextWidget* text : root->GetSceneObject().GetAllBelow<TextWidget>()) {
                if (!text->IsVisible() || text->GetText().empty() || IsTime(text->GetText())) continue;
                texts.insert({GetTransformPath(text->GetSceneObject()), text->GetText()});
            }
        }
    }

    /// What the server was asked since the last call, without what comes by itself.
    std::vector<std::string> TakeRequests() {
        std::vector<std::string> paths = game.TakePaths();
        std::erase_if(paths, [](const std::string& path) { return path == "/telemetry" || path == "/util/ping"; });
        return paths;
    }

    static void Tell(const Way& way, const std::vector<std::string>& requests, const std::string& what) {
        std::string line;
        for (const std::string& path : way) line += (line.empty() ? "" : " > ") + Shorten(path);
        line += " |";
        for (const std::string& path : requests) line += " " + path;
        std::cout << line << " | " << what << std::endl;
    }
    static std::string Write(const Text& text) { return Shorten(text.path) + ": " + text.text; }

    practice::GameServer& game;
    const Settle settle;

private:
    static void Flatten(const Value& data, const std::string& path, std::map<std::string, std::string>& flat) {
        if (const auto* table = data.As<Table>()) {
            for (const auto& [name, value] : *table) Flatten(value, path + "." + name, flat);
        } else if (const auto* list = data.As<List>()) {
            for (size_t i = 0; i < list->Size(); ++i) Flatten((*list)[i], path + "." + ToText(i), flat);
        } else {
            flat[path] = data.ToText();
        }
    }

    /// Countdowns change by themselves.
    static bool IsTime(const std::string& text) {
        const size_t colon = text.find(':');
        return colon != text.npos && colon > 0 && std::isdigit(text[colon - 1]) && std::isdigit(text[colon + 1]);
    }

    static std::set<std::string> FindPaths() {
        std::set<std::string> paths;
        for (const ReachableControl& control : FindReachableControls()) paths.insert(control.path);
        return paths;
    }

    /// The controls of the view, or those that the last press has shown.
    std::vector<std::string> FindNewControls(const Way& way) const {
        std::vector<std::string> paths;
        for (const ReachableControl& control : FindReachableControls()) {
            if (way.empty() || !start.contains(control.path)) paths.push_back(control.path);
        }
        return paths;
    }

    /// Only the names that tell a player's way from another.
    static std::string Shorten(const std::string& path) {
        std::string text;
        for (const std::string& name : Split(path, '/')) {
            const bool isTold =
                !name.starts_with('(') && !name.ends_with("(Clone)") && name != "Screens" && name != "Menus";
            if (isTold) text += (text.empty() ? "" : "/") + name;
        }
        return text;
    }

    const Arrive arrive;
    const IsSpared isSpared;
    /// The controls before the last press.
    std::set<std::string> start;
    std::set<std::string> known;
};

}  // namespace game
