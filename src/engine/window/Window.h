#pragma once

#include "engine/base/maths/Maths.h"

#include <optional>
#include <string>
#include <vector>

struct SDL_Window;
union SDL_Event;

namespace engine {

/// The window on the desktop. It hands fingers, mouse and keys to the Input and shows the screen.
class Window {
public:
    /// Throws when there is no display, or no driver to draw on it.
    explicit Window(const std::string& title);
    ~Window();
    Window(const Window&) = delete;

    /// Reports what happened since the last call; false once the person has closed the window.
    bool TakeEvents();
    void Draw();

private:
    void Close();
    void Take(const SDL_Event& event);
    /// The system's numbers for fingers are large; ours count from 0.
    int FingerOf(int64_t systemNumber);
    /// Tells the system where text is being typed, so that its input method (as for Chinese) opens there.
    void PlaceComposition();

    SDL_Window* window = nullptr;
    /// SDL's handle of the OpenGL context.
    void* context = nullptr;
    std::vector<std::optional<int64_t>> fingers;
    Vec2 compositionPlace{0};
    bool isOpen = true;
};

}  // namespace engine
