#pragma once

#include "engine/base/maths/Rect.h"
#include "engine/draw/Shot.h"

#include <map>
#include <optional>

namespace engine {

/// Draws with OpenGL ES 3, and is the only class that knows it. It uses the window's context, or else one that needs no
/// display. Nothing of the driver is loaded before the first Get().
class Gpu {
public:
    /// Throws, saying what to install, if no context can be made.
    static Gpu& Get();
    /// Frees all that lives in the present context; the window calls it before it makes or deletes its own.
    static void Release();
    /// A message for users whose machine has no driver.
    static std::string DescribeMissingDriver(std::string_view reason);

    Gpu();
    ~Gpu();
    Gpu(const Gpu&) = delete;

    /// Choose where the following calls draw. A texture's own pixels stay as they are: see Read().
    void DrawOnWindow(int width, int height);
    void DrawOn(const Texture& texture);

    void Clear(const Colour& colour);
    void ClearDepth();
    /// Nothing is drawn outside of these pixels from now on.
    void SetClip(const std::optional<Rect>& pixels);
    /// Draws a shot over everything that was drawn before.
    void Draw(const Shot& shot);
    void Draw(const Drawing& drawing, const Mat4& worldToClip, bool usesDepth = true);

    /// The texture with all that was drawn on it, row by row from the bottom.
    std::vector<Texture::Pixel> Read(const Texture& texture);

private:
    struct Target {
        unsigned framebuffer = 0;
        int width = 0;
        int height = 0;
        std::optional<Rect> clip;
    };
    /// A texture in the driver's memory.
    struct Copy {
        unsigned texture = 0;
        /// Made when it is first drawn on.
        unsigned framebuffer = 0;
        unsigned depth = 0;
        int width = 0;
        int height = 0;
        int version = -1;
    };
    /// The shader, compiled without the steps that a surface doesn't need: a software driver pays for each.
    struct Program {
        unsigned name = 0;
        int worldToClip, places, colour, tints, ambient, light, towardsLight;
    };

    void Bind(const Target& next);
    Copy& CopyOf(const Texture& texture);
    static Target TargetOf(Copy& copy);
    static void Delete(Copy& copy);
    void DeleteOrphans();
    const Program& GetProgram(int features);
    void UseProgram(const Drawing& drawing, const Mat4& worldToClip, bool hasTexture);

    bool isHeadless = false;
    Target target;
    std::map<Life, Copy> copies;
    std::map<int, Program> programs;
};

}  // namespace engine
