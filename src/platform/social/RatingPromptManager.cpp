/*
 * Passes the plug-in's messages about the rating prompt on to the Listener and ignores their text.
 * Without a Listener they are dropped.
 */
#include "platform/social/RatingPromptManager.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"

DESCRIBE_MEMBERS(LumoxRatingPromptManager, OnDisplay, OnDeclined, OnRated, OnRemind)

void LumoxRatingPromptManager::OnCreated() {
    // The plug-in looks this object up by name, so it must still exist after a change of level.
    GetSceneObject().KeepAcrossLevels();
}
void LumoxRatingPromptManager::OnDisplay(const std::string&) {
    if (Listener) Listener->OnDisplay();
}
void LumoxRatingPromptManager::OnDeclined(const std::string&) {
    if (Listener) Listener->OnDeclined();
}
void LumoxRatingPromptManager::OnRated(const std::string&) {
    if (Listener) Listener->OnRated();
}
void LumoxRatingPromptManager::OnRemind(const std::string&) {
    if (Listener) Listener->OnRemind();
}

namespace QZ::Lumox {

DESCRIBE_MEMBERS(RatingPromptManager)

}  // namespace QZ::Lumox
