/*
 * Feeds random input to the client, one move at a time. `Move` draws the kind of move, looks up
 * the controls that can be reached now, picks one and passes its place to `Touch`, which turns it
 * into a tap, a hold or a drag. The input functions run the frames themselves, so the client has
 * reacted before the next choice. All draws come from one generator, and the use counts steer
 * later choices.
 */
#pragma once

#include "core/Names.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Frame.h"
#include "engine/ui/events/Input.h"
#include "ui/testing/ScreenCheck.h"

#include <algorithm>
#include <map>
#include <string>
#include <vector>

namespace game {

/// A player who taps, drags, types and goes back at random. Most moves use a control, and prefer those that were used
/// less often. With the same seed, the choices on the same screens are always the same.
class RestlessPlayer {
public:
    // Each draw moves the generator on, so adding, removing or reordering one changes all later
    // moves of a seed.
    explicit RestlessPlayer(uint64_t seed) : random(seed) {}

    /// Makes a move, which takes a few frames, and returns its description.
    std::string Move() {
        // The draw is from 0 to 99: 0 to 5 is Escape, 6 and 7 another key, 8 to 17 a random point,
        // and the remaining 82% a control.
        const int choice = random.Range(0, 100);
        if (choice < 6) return Strike(Key::Escape);
        if (choice < 8) return Strike(Pick(std::vector{Key::Return, Key::Tab, Key::Backspace, Key::Up, Key::Left}));
        const std::vector<ReachableControl> controls = FindReachableControls();
        // Without this test for an empty list, `Pick` would have no valid index.
        if (choice < 18 || controls.empty()) return Touch(ChoosePoint(), "a point");
        const ReachableControl& control = Choose(controls);
        ++uses[control.path];
        const std::string move = Touch(control.place, control.path);
        // The text follows the touch, which may have given the field the focus.
        return control.isInput ? move + ", " + Type() : move;
    }

    int CountUsedControls() const { return int(uses.size()); }

private:
    bool Chance(int percent) { return random.Range(0, 100) < percent; }
    template <class T>
    const T& Pick(const std::vector<T>& list) {
        return list.at(random.Range(0, int(list.size())));
    }

    // Draws four candidates, possibly the same one twice, and keeps the least used; a tie goes to
    // the earlier draw. With uses of 3, 1, 1 and 2, the second is chosen. Often used controls thus
    // remain possible.
    const ReachableControl& Choose(const std::vector<ReachableControl>& controls) {
        constexpr int kCandidates = 4;
        const ReachableControl* chosen = &Pick(controls);
        for (int i = 1; i < kCandidates; ++i) {
            const ReachableControl& other = Pick(controls);
            if (uses[other.path] < uses[chosen->path]) chosen = &other;
        }
        return *chosen;
    }

    Vec2 ChoosePoint() {
        return {random.Range(0, GetInput().GetScreenWidth()), random.Range(0, GetInput().GetScreenHeight())};
    }

    std::string Strike(Key key) {
        GetInput().PressKey(key);
        GetInput().ReleaseKey(key);
        RunFrame(kFrame);
        return "strikes " + std::string(ToText(key));
    }

    std::string Touch(const Vec2& place, const std::string& what) {
        if (Chance(10)) {
            Drag(place);
            return "drags " + what;
        }
        // A hold lasts 30 frames of 0.05 s, so 1.5 s, and a plain tap one frame.
        const bool isHeld = Chance(5);
        Tap(place, isHeld ? 30 : 1);
        if (isHeld) return "holds " + what;
        if (!Chance(5)) return "taps " + what;
        Tap(place, 1);
        return "taps twice " + what;
    }

    static void Tap(const Vec2& place, int frames) {
        GetInput().PressFinger(0, place);
        // At least one frame must run between press and release, so that the client sees the
        // finger down.
        RunFrames(frames, kFrame);
        GetInput().Release(0);
        RunFrame(kFrame);
    }

    /// Sometimes uses a second finger.
    void Drag(const Vec2& place) {
        constexpr int kMovements = 4;
        // The finger goes to a random point in four equal steps. From (100, 100) to (300, 500) it
        // passes (150, 200), (200, 300) and (250, 400). The second finger stays where it was put
        // down.
        const Vec2 way = ChoosePoint() - place;
        const int fingers = Chance(20) ? 2 : 1;
        GetInput().PressFinger(0, place);
        if (fingers == 2) GetInput().PressFinger(1, ChoosePoint());
        for (int i = 1; i <= kMovements; ++i) {
            RunFrame(kFrame);
            GetInput().Move(0, place + way * (float(i) / kMovements));
        }
        RunFrame(kFrame);
        for (int finger = 0; finger < fingers; ++finger) {
            // Each finger draws for itself, so one can be cancelled while the other is released
            // normally.
            if (Chance(5)) GetInput().Cancel(finger);
            else GetInput().Release(finger);
        }
        RunFrame(kFrame);
    }

    std::string Type() {
        // Edge cases for input fields: a negative number, one too large for 64 bits, a fraction, a
        // blank, other scripts, markup, format placeholders and a very long text.
        static const std::vector<std::string> texts{"1",       "0",   "-1",   "99999999999999999999",
                                                    "3.5",     " ",   "Tarn", "矿工",
                                                    "[url=x]", "{0}", "%s",   std::string(300, 'x')};
        const std::string& text = Pick(texts);
        GetInput().Type(text);
        RunFrame(kFrame);
        return "types " + text;
    }

    static constexpr float kFrame = 0.05f;

    Random random;
    /// The number of uses for each control path.
    std::map<std::string, int> uses;
};

}  // namespace game
