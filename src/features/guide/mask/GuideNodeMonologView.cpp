/*
 * Shows a text and fits its background around it.
 */
#include "features/guide/mask/GuideNodeMonologView.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(GuideNodeMonologView, tipsLabel, iconSpt, bgSpt)

void GuideNodeMonologView::SetLabel(const std::string& content, int32_t width) {
    // Measured once, before the background is first resized. A background of 60 by 50 and a font
    // size of 20 leave margins of 40 and 30, so a label of 200 by 60 gets a background of 240 by
    // 90.
    if (!margins) margins = bgSpt->GetSize() - Vec2(tipsLabel->GetFontSize());
    tipsLabel->SetWidth(width);
    tipsLabel->SetText(content);
    bgSpt->SetSize(tipsLabel->GetWidth() + int(margins->x), tipsLabel->GetHeight() + int(margins->y));
}

}  // namespace game
