/*
 * Feeds made-up SDL events through a real Window on SDL's offscreen driver and checks what reaches
 * the Input. Send pushes an event, lets the window take it and runs one frame, after which the
 * Input's state is read. The last tests cover drawing, a missing driver and closing.
 */
#include "engine/window/Window.h"

#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/events/Input.h"
#include "engine/window/Screen.h"

#include <SDL.h>

using namespace engine;

/// A window on a display that nobody sees.
class WindowTest : public SceneTest {
protected:
    WindowTest() {
        // This loads the driver for good. SDL would unload it with the window, and its memory would count as leaked.
        TakeScreenshot();
        // The window refuses the offscreen driver unless it is asked for by this hint, so the hint
        // has to be set first.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        window.emplace("test");
    }
    // Hints hold for the whole process, so later tests would otherwise inherit this one.
    ~WindowTest() override { SDL_ResetHint(SDL_HINT_VIDEODRIVER); }

    /// Reports an event to the window and runs a frame.
    void Send(SDL_Event event) {
        // SDL copies the event into its queue, so a local one will do.
        SDL_PushEvent(&event);
        EXPECT_TRUE(window->TakeEvents());
        RunFrames(1);
    }

    // Optional, so that a test can destroy the window halfway and go on without it.
    std::optional<Window> window;
};

TEST_F(WindowTest, HandsInputOnInPixelsFromTheBottomLeft) {
    const Input& input = GetInput();
    // Comparing the products checks 9 to 16 without a division that would round.
    EXPECT_EQ(input.GetScreenWidth() * 16, input.GetScreenHeight() * 9);

    Send({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 10, .y = 20}});
    ASSERT_EQ(input.GetTouches().size(), 1u);
    EXPECT_EQ(input.GetTouches()[0].position, Vec2(10, input.GetScreenHeight() - 20));
    Send({.button = {.type = SDL_MOUSEBUTTONUP, .button = SDL_BUTTON_LEFT}});
    // The released touch is still listed in the frame that it ended in.
    EXPECT_EQ(input.GetTouches()[0].phase, TouchPhase::Ended);

    // Fingers are numbered from 0, and a number is free again after the release.
    Send({.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 7000, .x = 0.5f, .y = 0.25f}});
    Send({.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 8000}});
    Send({.tfinger = {.type = SDL_FINGERUP, .fingerId = 7000}});
    Send({.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 9000, .x = 1, .y = 1}});
    ASSERT_EQ(input.GetTouches().size(), 2u);
    // The touch that began first is listed first, although its finger has the higher number: 8000
    // got 1, and 9000 took over the 0 of 7000.
    EXPECT_EQ(input.GetTouches()[0].finger, 1);
    EXPECT_EQ(input.GetTouches()[1].finger, 0);
    // A y of 1 is the lower edge for SDL and so 0 for the Input.
    EXPECT_EQ(input.GetTouches()[1].position, Vec2(input.GetScreenWidth(), 0));
}

TEST_F(WindowTest, NoButtonIsHeldOnceAnotherWindowHasTheFocus) {
    Send({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT}});
    // No release of the button is ever sent; losing the focus alone has to end the touch.
    Send({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}});
    EXPECT_EQ(GetInput().GetTouches()[0].phase, TouchPhase::Canceled);
}

TEST_F(WindowTest, HandsKeysAndTextOn) {
    constexpr SDL_Keycode kThaiLetter = 0xE41;
    // The symbol lies outside a to z, so the key's place decides, which is that of C.
    Send({.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = SDL_SCANCODE_C, .sym = kThaiLetter}}});
    EXPECT_TRUE(GetInput().WentDown(Key::C));
    // Here the symbol is a Latin letter and wins over the place of Q.
    Send({.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = SDL_SCANCODE_Q, .sym = SDLK_a}}});
    EXPECT_TRUE(GetInput().WentDown(Key::A)) << "a French keyboard";
    // The scancode is left at 0, which is no letter, so the symbol is looked up in the list of
    // special keys.
    Send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_AC_BACK}}});
    EXPECT_TRUE(GetInput().WentDown(Key::Escape));
    // Text that is still being composed is kept apart from text that has been typed.
    Send({.edit = {.type = SDL_TEXTEDITING, .text = "zhong"}});
    EXPECT_EQ(GetInput().GetComposition(), "zhong");
    Send({.text = {.type = SDL_TEXTINPUT, .text = "中"}});
    EXPECT_EQ(GetInput().GetTypedText(), "中");
}

TEST_F(WindowTest, ScreenshotsWorkWithItAndAfterIt) {
    SceneObject::Create("camera").Add<Camera>().background = Colour::blue;
    window->Draw();
    EXPECT_EQ(TakeScreenshot()->GetPixel(5, 5), Colour::blue);
    // Closing the window releases the Gpu, so the second screenshot has to set one up without a
    // window.
    window.reset();
    EXPECT_EQ(TakeScreenshot()->GetPixel(5, 5), Colour::blue);
}

TEST_F(WindowTest, SaysWhatToInstallWithoutADriver) {
    window.reset();
    // The dummy driver passes as a display but has no OpenGL, so the constructor gets past the
    // first check and fails at the context.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    EXPECT_THAT([] { Window("test"); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("libgles2")));
}

TEST_F(WindowTest, EndsWhenItIsClosed) {
    window->Draw();
    SDL_Event event{.type = SDL_QUIT};
    // Send would not do here, as it expects the window to stay open.
    SDL_PushEvent(&event);
    EXPECT_FALSE(window->TakeEvents());
}
