#pragma once

#include "engine/base/Delegate.h"

#include <string>
#include <string_view>

/// Functions of the user's desktop: browser, clipboard, screen.
namespace engine {

/// Opens a page in the browser. Only "https://" and "http://" addresses, since others start programs. False when that
/// fails, which is logged.
bool OpenLink(const std::string& address);

/// Opens the links instead of the browser, for tests.
using LinkOpener = Delegate<bool(const std::string&)>;
void SetLinkOpener(const LinkOpener& opener);

/// Without a window the clipboard is the program's own.
std::string GetClipboard();
void SetClipboard(const std::string& text);

/// The screen's dots per inch; 0 when it is unknown or there is none.
float GetScreenDensity();
/// True lets the screen go dark while nobody touches anything.
void SetScreenMaySleep(bool maySleep);

/// The graphics driver's own description of itself.
struct Graphics {
    std::string name = "software";
    std::string vendor;
    std::string version;
    /// The version of its shading language, 32 for 3.2; 0 without a driver.
    int shaderLevel = 0;
};
Graphics GetGraphics();

}  // namespace engine
