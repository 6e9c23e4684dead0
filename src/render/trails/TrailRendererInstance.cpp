/*
 * Runs one trail from a template's settings. Play borrows a renderer from the pool, copies the
 * settings into it and takes the first sample; after that each late frame steps it until Update
 * says that the trail has ended, and Stop gives the renderer back. Previews take the same path
 * with a renderer of their own, which Sim steps instead of the late frame.
 */
#include "render/trails/TrailRendererInstance.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/animation/ClipPlayer.h"
#include "engine/stage/looks/Material.h"
#include "render/effects/AttachTransform.h"

namespace game {

DESCRIBE_MEMBERS(TrailRendererInstance, _Point1, _Point2, _Offset1, _Offset2, _UseLocalOffsets, _DistanceThreshold,
                 _CurveTension, _IgnoreZ, _WidthCurve, _TrailType, _TrailTime, _FadeStartTime, _FadeDuration, _Material,
                 _TextureRepeat, _TextureMetersSecond, _TextureYSplit, _ColorGradient, _SpanOverTrail, _LifeGradient,
                 _AddColor, _TrailLength, _AutoPlay, _TimeUnits, _TrailTimeInFrames, _FadeStartTimeInFrames,
                 _FadeDurationInFrames)

constexpr char kPreviewObject[] = "EditorTrailRender";
constexpr int kPreviewVertices = 1000;

void TrailRendererInstance::OnCreated() {
    if (_Point1) _OriginalPos1 = _Point1->GetLocalPosition();
    if (_Point2) _OriginalPos2 = _Point2->GetLocalPosition();
    if (_AutoPlay) Play();
}

void TrailRendererInstance::Play() {
    Play(GetClock().time);
}

void TrailRendererInstance::Play(double time) {
    if (isPlaying) return;
    // ResetTrail or a preview may have left a renderer here, which has to go before another is
    // borrowed.
    ReleaseRenderer();
    pool = TrailRendererManager::Instance();
    if (!pool) return;
    if (_Point1) _Point1->SetLocalPosition(_OriginalPos1);
    if (_Point2) _Point2->SetLocalPosition(_OriginalPos2);
    trailRenderer = pool->GetTrailRenderer(_TrailLength);
    auto* rig = GetSceneObject().GetBelow<ClipPlayer>();
    if (rig && !rig->IsPlaying()) rig->Play();
    Start(time);
    // Set before the first update, because that update may end the trail at once and Stop must
    // have the last word.
    isPlaying = true;
    UpdateTrailRenderer();
}

void TrailRendererInstance::Start(double time) {
    // UpdateValues keeps the renderer's own trail time, so a new trail has to be given its time
    // first. SetupTrail comes last, as it reads the copied settings.
    trailRenderer->_TrailTime = _TrailTime;
    UpdateValues();
    trailRenderer->SetupTrail(time);
}

void TrailRendererInstance::Stop() {
    ReleaseRenderer();
    isPlaying = false;
    // Or the next move to borrow it would get a frozen trail.
    isPaused = false;
}

void TrailRendererInstance::ReleaseRenderer() {
    pauseOffset = 0;
    if (!trailRenderer) return;
    trailRenderer->Reset();
    // Without a pool, as for a preview or when the pool is gone, nobody else would destroy the
    // object and the mesh.
    if (pool) pool->ReturnTrailRenderer(trailRenderer);
    else trailRenderer->DestroyTrail();
    trailRenderer = nullptr;
    pool = nullptr;
}

void TrailRendererInstance::Detach() {
    _AttachTransform = nullptr;
    AttachTransform::Detach(GetSceneObject());
}

void TrailRendererInstance::ConvertFramesToSeconds(float fps) {
    if (fps <= 0) return;
    // 3 frames at 30 fps give 0.1 s. The way back rounds down, so 0.1 s at 25 fps are 2 frames.
    _TrailTime = float(_TrailTimeInFrames) / fps;
    _FadeStartTime = float(_FadeStartTimeInFrames) / fps;
    _FadeDuration = float(_FadeDurationInFrames) / fps;
}

void TrailRendererInstance::ConvertSecondsToFrames(float fps) {
    _TrailTimeInFrames = int(std::floor(_TrailTime * fps));
    _FadeStartTimeInFrames = int(std::floor(_FadeStartTime * fps));
    _FadeDurationInFrames = int(std::floor(_FadeDuration * fps));
}

void TrailRendererInstance::OffsetPoints(const Vec3& p1, const Vec3& p2, bool useLocalOffsets) {
    _Offset1 = p1;
    _Offset2 = p2;
    _UseLocalOffsets = useLocalOffsets;
}

void TrailRendererInstance::SetAttachTransform(AttachTransform* attachTransform) {
    _AttachTransform = attachTransform;
    if (attachTransform) attachTransform->UpdateManually = true;
}

void TrailRendererInstance::UpdatePointsAndEnable(SceneObject* p1, SceneObject* p2) {
    if (!trailRenderer) return;
    // Only the renderer gets the new points; the next UpdateValues puts the component's own back.
    trailRenderer->_Point1 = p1;
    trailRenderer->_Point2 = p2;
}

void TrailRendererInstance::UpdateValues() {
    if (!trailRenderer) return;
    // A trail that is catching up has shortened its time already.
    const float trailTime = trailRenderer->_TrailTime;
    // Assigns just the settings part, so the samples and the state of the running trail stay.
    static_cast<TrailSettings&>(*trailRenderer) = *this;
    trailRenderer->_TrailTime = trailTime;
}

void TrailRendererInstance::OnLateFrame() {
    if (!trailRenderer) return;
    // The offset grows as fast as the clock, so the trail's own time stands still and goes on
    // without a jump.
    if (isPaused) pauseOffset += GetClock().delta;
    else if (!isSim) UpdateTrailRenderer();
}

void TrailRendererInstance::UpdateTrailRenderer() {
    // The attachment moves first, so that the sample is taken at this frame's position.
    if (_AttachTransform) _AttachTransform->UpdateAttachment();
    if (!trailRenderer->Update(pauseOffset)) Stop();
}

void TrailRendererInstance::Simulate(double time) {
    SceneObject* preview = SceneObject::FindInScene(kPreviewObject);
    SimulateWithEntity(time, preview ? *preview : SceneObject::Create(kPreviewObject));
}

void TrailRendererInstance::SimulateWithEntity(double time, SceneObject& simObject) {
    isSim = true;
    SetupSimTrail(time, simObject);
    trailRenderer->Sim(time);
}

void TrailRendererInstance::SetupSimTrail(double time, SceneObject& simObject) {
    // Later calls keep the same renderer, so a preview builds up its trail from one tick to the
    // next.
    if (trailRenderer) return;
    trailRenderer = std::make_shared<TrailRenderer>(kPreviewVertices, simObject);
    Start(time);
}

void TrailRendererInstance::ClearSimulate() {
    Stop();
    DestroyNow(SceneObject::FindInScene(kPreviewObject));
    isSim = false;
}

void TrailRendererInstance::ResetTrail() {
    if (!trailRenderer) return;
    // The renderer is kept but no longer alive, so unless the trail is paused or a preview, the
    // next late frame stops it and returns the renderer.
    trailRenderer->Reset();
    isPlaying = false;
}

}  // namespace game
