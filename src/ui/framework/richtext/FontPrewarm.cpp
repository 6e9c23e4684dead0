/*
 * Requests the characters of a text from a dynamic font when the component starts, logs the size
 * of the font's texture if there is one, and then destroys the whole object.
 */
#include "ui/framework/richtext/FontPrewarm.h"

#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Utf16.h"
#include "engine/stage/looks/Texture.h"

namespace game {

DESCRIBE_MEMBERS(FontPrewarm, dynamicFont, fontSize, fontStyle, text)

void FontPrewarm::OnStarted() {
    dynamicFont->Request(ToUtf16(text), fontSize, fontStyle);
    if (const Texture* texture = dynamicFont->GetTexture())
        LogInfo(Format("FontPrewarm: Font texture size: {0} x {1}", texture->GetWidth(), texture->GetHeight()));
    Destroy(&GetSceneObject());
}

}  // namespace game
