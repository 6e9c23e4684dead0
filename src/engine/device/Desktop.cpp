/*
 * Passes requests for links, clipboard, screen and graphics details on to the system, mostly
 * through SDL. Links are checked first and then go to the opener that was set, or to a new
 * xdg-open process when there is none. The other functions ask whether SDL's video part is
 * running, and without it fall back to a clipboard in memory, to empty values or to doing nothing.
 */
#include "engine/device/Desktop.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <SDL.h>
#include <SDL_opengl.h>
#include <algorithm>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace engine {

static Global<LinkOpener> linkOpener;
static Global<std::string> ownClipboard;

static bool IsPage(const std::string& address) {
    const std::string start = ToLower(address.substr(0, 8));
    // As unsigned values, the bytes of UTF-8 characters lie above 127 and pass; as signed ones
    // they would be negative and count as control characters.
    const bool isPlain = std::ranges::none_of(address, [](unsigned char c) { return c <= ' ' || c == 127; });
    return isPlain && (start.starts_with("https://") || start.starts_with("http://"));
}

/// Starts the desktop's own opener, without a shell in between.
static bool StartBrowser(std::string address) {
    // Browsers that have ended are waited for here, or they would stay as zombie processes.
    static Global<std::vector<pid_t>> started;
    // With WNOHANG, waitpid gives 0 while the process still runs. Its id, once it has ended, or -1
    // for an error both take it off the list.
    std::erase_if(*started, [](pid_t process) { return waitpid(process, nullptr, WNOHANG) != 0; });

    char program[] = "xdg-open";
    char* const arguments[] = {program, address.data(), nullptr};
    pid_t process;
    // Success means that the process was started, not that a page was shown: its exit status isn't
    // looked at.
    if (posix_spawnp(&process, program, nullptr, nullptr, arguments, environ) != 0) return false;
    started->push_back(process);
    return true;
}

bool OpenLink(const std::string& address) {
    if (!IsPage(address)) {
        LogError("\"" + address + "\" isn't opened: it is no address of a page");
        return false;
    }
    const bool isOpened = *linkOpener ? (*linkOpener)(address) : StartBrowser(address);
    if (!isOpened) LogError("\"" + address + "\" can't be opened: this system has no browser");
    return isOpened;
}

void SetLinkOpener(const LinkOpener& opener) {
    *linkOpener = opener;
}

static bool HasWindows() {
    return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

std::string GetClipboard() {
    if (!HasWindows()) return *ownClipboard;
    // SDL allocates this text, so it has to go back through SDL_free.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void SetClipboard(const std::string& text) {
    if (!HasWindows()) *ownClipboard = text;
    else if (SDL_SetClipboardText(text.c_str()) != 0) LogError(std::string("Copying failed: ") + SDL_GetError());
}

float GetScreenDensity() {
    float density = 0;
    // The first value is the diagonal density, here of display 0.
    if (HasWindows()) SDL_GetDisplayDPI(0, &density, nullptr, nullptr);
    return density;
}

void SetScreenMaySleep(bool maySleep) {
    if (!HasWindows()) return;
    if (maySleep) SDL_EnableScreenSaver();
    else SDL_DisableScreenSaver();
}

/// The number in a text like "OpenGL ES GLSL ES 3.20".
static int ParseShaderLevel(const std::string& version) {
    const size_t point = version.find('.');
    if (point == 0 || point + 1 >= version.size()) return 0;
    // The digits on both sides of the point make the number: "3.20" gives "32", and the last 0 is
    // ignored.
    const std::string digits{version[point - 1], version[point + 1]};
    return ParseInt32(digits).value_or(0);
}

Graphics GetGraphics() {
    if (!HasWindows() || !SDL_GL_GetCurrentContext()) return {};
    using GetString = const GLubyte* (*)(GLenum);
    // OpenGL functions answer for the current context, hence the check above.
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const auto read = [&](GLenum what) { return std::string(reinterpret_cast<const char*>(getString(what))); };
    return {.name = read(GL_RENDERER),
            .vendor = read(GL_VENDOR),
            .version = read(GL_VERSION),
            .shaderLevel = ParseShaderLevel(read(GL_SHADING_LANGUAGE_VERSION))};
}

}  // namespace engine
