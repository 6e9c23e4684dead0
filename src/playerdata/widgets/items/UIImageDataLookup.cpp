/*
 * Turns the value at a widget's path into a picture on the same object. The item widget goes from
 * id to icon name through the economy templates and can fill a name label too; the others use the
 * value as a name or look it up in a list. Sprites are set at once through ShowSprite, whereas
 * textures are loaded asynchronously and set in a callback.
 */
#include "playerdata/widgets/items/UIImageDataLookup.h"

#include "content/bundles/TextureManager.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/items/ShowSprite.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UIImageDataLookup, m_PostFix, m_ItemName)
DESCRIBE_MEMBERS(UIImageOnlyDataLookup, m_PostFix)
DESCRIBE_MEMBERS(SpriteLibEntry, Key, SpriteName)
DESCRIBE_MEMBERS(UIImageAdvancedDataLookup, IsValueTriggered, SpriteLib, DefaultSpriteName)
DESCRIBE_MEMBERS(ImageDataLookup)

static std::string AddPostfix(const std::string& spriteName, const std::string& postfix) {
    // An empty name gets the postfix as well: "" with "big" becomes "_big".
    return postfix.empty() ? spriteName : spriteName + "_" + postfix;
}

void UIImageDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const std::string preview = UIItemLvlDataLookup::GetPreviewedItemID();
    // A previewed upgrade replaces the item at the path for both the icon and the name.
    const std::string item = preview.empty() ? GetDefaultLookupData<std::string>() : preview;
    const std::string icon = item.empty() ? "" : EconemyTemplateManager::GetItemIcon(item);
    ShowSprite(GetSceneObject(), AddPostfix(icon, m_PostFix));
    if (!m_ItemName) return;
    m_ItemName->GetSceneObject().SetActive(!item.empty());
    if (!item.empty()) UINameDataLookup::ShowName(*m_ItemName, item);
}

void UIImageOnlyDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    ShowSprite(GetSceneObject(), AddPostfix(GetDefaultLookupData<std::string>(), m_PostFix));
}

void UIImageAdvancedDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    // A missing value ends here too and shows an empty name; DefaultSpriteName is only for values
    // that SpriteLib doesn't have.
    if (!value || !IsValueTriggered) return ShowSprite(GetSceneObject(), GetDefaultLookupData<std::string>());
    const auto entry = std::ranges::find(SpriteLib, value.ToText(), &SpriteLibEntry::Key);
    ShowSprite(GetSceneObject(), entry == SpriteLib.end() ? DefaultSpriteName : entry->SpriteName);
}

void ImageDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const auto show = [this](const std::string& name, Texture* texture, bool success) {
        auto* widget = GetSceneObject().Get<TextureWidget>();
        // The data may name another texture by the time this one is loaded.
        if (success && widget && name == GetDefaultLookupData<std::string>()) widget->SetTexture(texture);
    };
    const auto name = GetDefaultLookupData<std::string>();
    // With no name nothing is loaded, and the texture shown before stays.
    if (!name.empty()) VQ::TextureManager::GetTexture2DAsync(name, {this, show});
}

}  // namespace game
