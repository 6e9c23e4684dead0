/*
 * Lets sequences run timelines that are stored as templates. The player node clones its template
 * in Init, binds its triggers to the copy and passes each command on to it, and Update reports
 * whether it still plays. If Init found no timeline, the commands do nothing. The pool node
 * instead replaces a shared set of copies each time it is populated.
 */
#include "scripting/directors/DirectorNodes.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "scripting/directors/Component.h"
#include "scripting/directors/Tracks.h"
#include "scripting/sequences/Pins.h"

namespace QZ::Sequence {

DESCRIBE_MEMBERS(SequenceAction_Director, DirectorData, Groups, Events, Started, Stopped, Play, Pause, Resume, Stop)
DESCRIBE_MEMBERS(SequenceAction_DirectorPool, DirectorData, Out, Populate)

static const MenuItem items[] = {
    {SequenceAction_Director::StaticClass(), "Actions/Director"},
    {SequenceAction_DirectorPool::StaticClass(), "Actions/Director Pool"},
};

void SequenceAction_Director::Init() {
    SceneObject* copy = DirectorData ? &Clone(*DirectorData) : nullptr;
    timeline = copy ? copy->Get<Director::Component>() : nullptr;
    if (!timeline) {
        Debug::LogError("ERROR: missing director data on prefab!");
        // The copy is null if there was no template, and lacks the component otherwise.
        return Destroy(copy);
    }
    copy->KeepAcrossLevels();
    timeline->Bind(*this);
}

void SequenceAction_Director::Dispose() {
    if (!timeline) return;
    // The timeline must be destroyed even if a node fails that the Stopped trigger calls.
    Guarded(GetLogName(), [&] { timeline->Stop(); });
    Destroy(&timeline->GetSceneObject());
}

void SequenceAction_Director::Play() {
    if (!timeline) return;
    timeline->Play();
    // A Started trigger may already have stopped the timeline here. Update then gives false.
    Activate();
}

bool SequenceAction_Director::Update() {
    return timeline && timeline->IsPlaying();
}

void SequenceAction_Director::Pause() {
    if (timeline) timeline->Pause();
}

void SequenceAction_Director::Resume() {
    if (timeline) timeline->Resume();
}

void SequenceAction_Director::Stop() {
    if (timeline) timeline->Stop();
}

void SequenceAction_DirectorPool::Populate() {
    Destroy(SceneObject::FindInScene("Directors"));
    SceneObject& directors = SceneObject::Create("Directors");
    Director::DirectorInformation::LocalToWorldDirectors().clear();
    for (const Ref<SceneObject>& original : DirectorData) {
        // Empty entries leave no gap: a film, null and a film give two children.
        if (!original) continue;
        SceneObject& copy = Clone(*original, &directors);
        // Paths such as "Directors/film" depend on the original's name.
        copy.SetName(original->GetName());
        if (auto* timeline = copy.Get<Director::Component>()) timeline->SetEnabled(false);
    }
    Out();
}

}  // namespace QZ::Sequence
