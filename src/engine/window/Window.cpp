/*
 * Opens an SDL window with an OpenGL ES context, turns SDL's events into calls on the Input and
 * the World, and presents the screen. The constructor sets up display, attributes, window and
 * context in that order, and Close takes them down in reverse. TakeEvents is meant to run before a
 * frame and Draw within it. Positions are flipped on the way in, because SDL counts y from the
 * top.
 */
#include "engine/window/Window.h"

#include "engine/draw/Gpu.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/window/Screen.h"

#include <SDL.h>
#include <algorithm>
#include <stdexcept>
#include <utility>

namespace engine {

namespace {

/// Lower screens get a lower window, which fits on them with its title bar.
int ChooseHeight() {
    constexpr int kHeight = 960;
    constexpr int kTitleBar = 40;
    // If SDL can't tell the bounds, this height stands and leads to the full 960.
    SDL_Rect screen{.h = kHeight + kTitleBar};
    SDL_GetDisplayUsableBounds(0, &screen);
    // Rounding down to a multiple of 16 lets the width be exactly 9 / 16 of it. A usable height of
    // 768 leaves 728 below the title bar, which becomes 720, with a width of 405.
    return std::clamp(screen.h - kTitleBar, 16, kHeight) / 16 * 16;
}

// The letter that the layout gives comes first, and the key's place on the keyboard counts only
// when that is no Latin letter. Both ways need Key::A to Key::Z to follow one another.
Key KeyOf(const SDL_Keysym& key) {
    if (key.sym >= SDLK_a && key.sym <= SDLK_z) return Key(int(Key::A) + key.sym - SDLK_a);
    // Keyboard layouts without Latin letters, such as the Thai one.
    if (key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        return Key(int(Key::A) + key.scancode - SDL_SCANCODE_A);
    switch (key.sym) {
        case SDLK_AC_BACK:
        case SDLK_ESCAPE: return Key::Escape;
        case SDLK_RETURN: return Key::Return;
        case SDLK_KP_ENTER: return Key::KeypadEnter;
        case SDLK_TAB: return Key::Tab;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_INSERT: return Key::Insert;
        case SDLK_SPACE: return Key::Space;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_PAGEUP: return Key::PageUp;
        case SDLK_PAGEDOWN: return Key::PageDown;
        case SDLK_LSHIFT:
        case SDLK_RSHIFT: return Key::Shift;
        case SDLK_LCTRL:
        case SDLK_RCTRL: return Key::Control;
        case SDLK_LALT:
        case SDLK_RALT: return Key::Alt;
        // Callers drop None, so keys without a counterpart never reach the Input.
        default: return Key::None;
    }
}

/// SDL counts from the top left, and we from the bottom left: the same step leads both ways.
Vec2 FromTop(float x, float y) {
    // On a screen 960 high, 20 from the top becomes 940, and 940 becomes 20 again.
    return {x, GetInput().GetScreenHeight() - y};
}

Vec2 PositionOf(const SDL_TouchFingerEvent& touch) {
    // SDL gives fingers as fractions of the window, from 0 to 1, so they are scaled to pixels
    // before the flip.
    return FromTop(touch.x * GetInput().GetScreenWidth(), touch.y * GetInput().GetScreenHeight());
}

void TakeWindowEvent(const SDL_WindowEvent& event) {
    switch (event.event) {
        // SDL sends this for changes by the program as well as by the person, so the Input's size
        // follows both.
        case SDL_WINDOWEVENT_SIZE_CHANGED: GetInput().Resize(event.data1, event.data2); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: World::Get().Focus(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            World::Get().Focus(false);
            // Another window may get the release.
            GetInput().Cancel(Input::kMouse);
            break;
        case SDL_WINDOWEVENT_MINIMIZED: World::Get().Pause(true); break;
        case SDL_WINDOWEVENT_RESTORED: World::Get().Pause(false); break;
    }
}

/// Without a display SDL takes one that nobody can see, which is only of use to those who ask for it.
bool OpenDisplay() {
    if (SDL_Init(SDL_INIT_VIDEO) != 0) return false;
    // The hint also answers for the environment variable, so asking for the hidden display there
    // is enough.
    return std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen" || SDL_GetHint(SDL_HINT_VIDEODRIVER);
}

}  // namespace

Window::Window(const std::string& title) {
    // Touches come as such, not once more as mouse clicks.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    if (!OpenDisplay()) throw std::runtime_error("There is no display for a window: start with --headless");
    // A screenshot may have set the Gpu up without a window. That has to go before the window
    // brings its own context.
    Gpu::Release();
    // SDL reads these attributes when it creates the window and the context, so they must be set
    // before.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    // Portrait, 9 to 16.
    const int height = ChooseHeight();
    const int width = height / 16 * 9;
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_OPENGL);
    // Without a window the context stays null, so one check below covers both failures.
    if (window) context = SDL_GL_CreateContext(window);
    if (!context) {
        // The message is put together before Close, whose SDL calls could replace the error.
        const std::string message = Gpu::DescribeMissingDriver(SDL_GetError());
        // A constructor that throws gets no destructor call, so it cleans up itself.
        Close();
        throw std::runtime_error(message);
    }
    // Swapping waits for the display's refresh where the driver allows it.
    SDL_GL_SetSwapInterval(1);
    // The Input needs the size at once, as positions are computed from its height, and doesn't
    // wait for a resize event.
    GetInput().Resize(width, height);
}

Window::~Window() {
    Close();
}

// Also runs on a half-built window, hence the null checks. The Gpu goes first, while the context
// that its objects live in still exists, and the context goes before its window.
void Window::Close() {
    Gpu::Release();
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::TakeEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) Take(event);
    // Once false it stays false, as nothing opens the window again.
    return isOpen;
}

void Window::Take(const SDL_Event& event) {
    Input& input = GetInput();
    switch (event.type) {
        case SDL_QUIT: isOpen = false; break;
        case SDL_WINDOWEVENT: TakeWindowEvent(event.window); break;
        // Mouse and fingers share the Input's calls for moving and releasing; the number tells
        // them apart.
        case SDL_MOUSEMOTION: input.Move(Input::kMouse, FromTop(event.motion.x, event.motion.y)); break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) input.PressMouse(FromTop(event.button.x, event.button.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) input.Release(Input::kMouse);
            break;
        case SDL_MOUSEWHEEL: input.TurnWheel(event.wheel.preciseY); break;
        case SDL_FINGERDOWN: input.PressFinger(FingerOf(event.tfinger.fingerId), PositionOf(event.tfinger)); break;
        case SDL_FINGERMOTION: input.Move(FingerOf(event.tfinger.fingerId), PositionOf(event.tfinger)); break;
        case SDL_FINGERUP: {
            const int finger = FingerOf(event.tfinger.fingerId);
            input.Release(finger);
            // The slot is emptied and not erased, so the other fingers keep their numbers.
            fingers[finger].reset();
            break;
        }
        case SDL_KEYDOWN:
            if (const Key key = KeyOf(event.key.keysym); key != Key::None) input.PressKey(key);
            break;
        case SDL_KEYUP:
            if (const Key key = KeyOf(event.key.keysym); key != Key::None) input.ReleaseKey(key);
            break;
        case SDL_TEXTINPUT: input.Type(event.text.text); break;
        case SDL_TEXTEDITING: input.Compose(event.edit.text); break;
    }
}

// Looks for the finger's own slot, then for a free one, and appends one if there is neither. With
// slots {empty, 8000} a new 9000 gets 0, and one more finger gets 2. A number holds until the
// finger is lifted.
int Window::FingerOf(int64_t systemNumber) {
    auto finger = std::ranges::find(fingers, std::optional(systemNumber));
    if (finger == fingers.end()) finger = std::ranges::find(fingers, std::optional<int64_t>());
    // insert returns an iterator into the vector as it is afterwards, which matters since growing
    // it may move its contents.
    if (finger == fingers.end()) finger = fingers.insert(finger, std::nullopt);
    *finger = systemNumber;
    return int(finger - fingers.begin());
}

void Window::PlaceComposition() {
    const TextInput* input = TextInput::GetSelected();
    if (!input || !input->label) return;
    const Vec2 corner = UIRoot::ToPixels(input->label->GetWorldCorners()[0]);
    // The new corner is stored in the same step, and SDL hears of it only when it has changed, not
    // in each frame.
    if (std::exchange(compositionPlace, corner) == corner) return;
    // UIRoot counts from the bottom, so the corner is flipped back for SDL.
    const SDL_Rect place{int(corner.x), int(FromTop(0, corner.y).y), 1, 1};
    SDL_SetTextInputRect(&place);
}

void Window::Draw() {
    PlaceComposition();
    int width = 0;
    int height = 0;
    // SDL keeps the drawable size in pixels apart from the window's size, and the Gpu needs the
    // former.
    SDL_GL_GetDrawableSize(window, &width, &height);
    Gpu::Get().DrawOnWindow(width, height);
    DrawScreen(Gpu::Get());
    // Drawing goes to the back buffer, so nothing is seen until this swap.
    SDL_GL_SwapWindow(window);
}

}  // namespace engine
