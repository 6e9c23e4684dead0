/*
 * Fills a dialogue frame with a step's speaker, portrait and text, and clears it again. Play sets
 * the contents and restarts the tweens, while PlaceModel separately sets up the turn and slide of
 * a hero's model.
 */
#include "features/story/DialogueDataFrame.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "gamedata/PlayerData.h"
#include "ui/common/labels/UILazyLabel.h"
#include "ui/common/textures/DialogueTextureCmp.h"

namespace game {

DESCRIBE_MEMBERS(DialogueDataFrame, m_Icon, lobbyTexture, m_SpeakName, m_SpeakContext, m_Soujin)

static constexpr int kUsualFontSize = 48;

std::string DialogueDataFrame::ReplaceName(const std::string& name) {
    // Removes a literal slash and "n" from the name, not a line break.
    return Replace(name == "#name" ? QZ::Dot::String("name", GetPlayerData(), "") : name, "/n", "");
}

void DialogueDataFrame::Play(const DialogueStepData& step) {
    _layout = step.Layout;
    // "15" gives hero 15. "Header_Fox" isn't a number, so it gives 0 and the sprite
    // "Header_Fox_Half" is used.
    _3dIcon = ParseInt32(step.Icon).value_or(0);
    if (m_Icon && HasPortrait(step)) {
        m_Icon->target->SetEnabled(true);
        m_Icon->SetSpriteName(ReplaceIcon(step.Icon));
    }
    m_SpeakName->GetSceneObject().SetActive(step.Layout != 0);
    m_SpeakName->SetText(ReplaceName(step.SpeakName) + ":");
    m_SpeakContext->SetFontSize(step.FontSize > 0 ? step.FontSize : kUsualFontSize);
    m_SpeakContext->GetSceneObject().Get<UILazyLabel>()->SetText(m_Soujin + step.Context);
    RestartTweensBelow(GetSceneObject());
}

void DialogueDataFrame::Finish() {
    // Play only turns the portrait on, so it stays visible until it is turned off here.
    if (m_Icon) m_Icon->target->SetEnabled(false);
    m_SpeakName->SetText("");
    m_SpeakContext->SetText("");
    m_SpeakContext->SetFontSize(kUsualFontSize);
}

void DialogueDataFrame::PlaceModel(const std::string& modelName, int32_t layout) {
    const bool isLeft = layout == 1;
    // Unlike all other models, this one faces left.
    const bool facesLeft = modelName.find("P002") != std::string::npos;
    SceneObject& picture = lobbyTexture->GetSceneObject();
    const Vec3 angles = picture.GetLocalAngles();
    // A half turn mirrors the model if it would otherwise look out of the screen.
    picture.SetLocalAngles({angles.x, isLeft == facesLeft ? 180 : 0, angles.z});

    const float inwards = isLeft ? lobbyTexture->GetWidth() : -lobbyTexture->GetWidth();
    TweenPosition& slide = *picture.Get<TweenPosition>();
    // With a width of 400 on the left, a usual model slides from -400 to 0. P002 is turned around
    // its left edge and so lies on the other side of it, which shifts its slide to 0 to 400.
    slide.from.x = facesLeft ? 0 : -inwards;
    slide.to.x = facesLeft ? inwards : 0;
}

}  // namespace game
