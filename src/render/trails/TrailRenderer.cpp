/*
 * Turns the movement of two points into a textured ribbon mesh. Each step first samples the points
 * and drops samples that are too old, then lets the trail fade, and last rebuilds the whole mesh
 * from the newest sample back, curving the way between samples with Hermite interpolation. The
 * ring of samples and the running total of their subsections must change together, because the
 * total decides how thinly the cross-sections are spread to stay within the vertex limit.
 * SetupTrail has to run after the settings are filled in and before the first step; Reset readies
 * the object for another trail.
 */
#include "render/trails/TrailRenderer.h"

#include "engine/frame/Clock.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "shell/performance/PerformanceManager.h"

#include <algorithm>

namespace game {

/// How many times a duration has passed; one of no length is over at once.
static float Progress(double elapsed, float duration) {
    return duration > 0 ? float(elapsed / duration) : 1;
}

/// The projective factor of a quad's corner, which keeps the texture straight across a trapezoid.
static float Projection(const Vec3& corner, const Vec3& opposite, const Vec3& middle) {
    const float factor = glm::distance(opposite, corner) / glm::distance(opposite, middle);
    // The factor is 2 where the diagonals halve each other. A collapsed quad can give 0, infinity
    // or NaN, which would spoil the texture coordinates, so 1 stands in.
    return std::isnormal(factor) ? factor : 1;
}

// The vertex limit is also the capacity of the sample buffer. Without environment info the quality
// stays High.
TrailRenderer::TrailRenderer(int maxVerts, SceneObject& parent) : _MaxVerts(maxVerts), samples(maxVerts) {
    if (const auto* environment = PerformanceManager::Instance().CurrentEnvironmentInfo())
        _Quality = environment->trailQuality;
    _Mesh = &NewAsset<Mesh>("Trail");
    _Renderer = &SceneObject::Create("TrailRenderer", &parent).Add<MeshRenderer>();
    _Renderer->mesh = _Mesh;
    _Renderer->castsShadows = false;
}

void TrailRenderer::DestroyTrail() {
    if (_Renderer) Destroy(&_Renderer->GetSceneObject());
    Destroy(_Mesh.Get());
}

void TrailRenderer::SetupTrail(double currentTime) {
    _isAlive = _Quality != eTRAIL_QUALITY::Off;
    _Renderer->sharedMaterials = {_Material};
    timeAtStart = _PrevTick = currentTime;
    // Kept for Reset, since a trail that catches up shortens _TrailTime as it goes. The caller
    // must therefore have set _TrailTime before.
    _InitialTrailTime = _TrailTime;
    _TextureYCount = _TextureYSplit;
}

bool TrailRenderer::Update(float timeOffset) {
    // The step that ends a trail still draws and returns true; the call after it gives false here.
    if (!_isAlive || !_Point1 || !_Point2) return false;
    Step(GetClock().time - timeOffset, GetClock().delta);
    return true;
}

void TrailRenderer::Sim(double tick) {
    const double previous = std::exchange(_PrevTick, tick);
    if (_Point1 && _Point2) Step(tick, float(tick - previous));
}

void TrailRenderer::Reset() {
    samples.Reset();
    _TotalSubsections = 0;
    _isAlive = false;
    _TextureMoveTimer = 0;
    _TrailTime = _InitialTrailTime;
    _PrevTick = GetClock().time;
    if (_Mesh) _Mesh->Clear();
}

void TrailRenderer::Step(double time, float deltaTime) {
    const auto locate = [&](const SceneObject& point, const Vec3& offset) {
        return _UseLocalOffsets ? point.ToWorld(offset) : point.GetPosition() + offset;
    };
    UpdateSections(locate(*_Point1, _Offset1), locate(*_Point2, _Offset2), time);
    UpdateMesh(time, deltaTime);
}

void TrailRenderer::UpdateSections(Vec3 top, Vec3 bottom, double time) {
    const bool isFirst = samples.Count() == 0;
    // Also taken anew when all samples have expired and the trail begins again.
    if (isFirst) avgZ = (top.z + bottom.z) / 2;
    if (_IgnoreZ) top.z = bottom.z = avgZ;
    if (isFirst) return InsertPoints(top, bottom, time, 1);

    const float topMoved = glm::distance(top, lastAdded.top);
    const float bottomMoved = glm::distance(bottom, lastAdded.bottom);
    if (std::max(topMoved, bottomMoved) > _DistanceThreshold) {
        // The edge that moved less sets the division: at a threshold of 0.125 a move of 1 gives 1
        // / 0.375, rounded up to 3. The limit is applied before the conversion to int, so a huge
        // leap can't overflow it.
        const float subsections = std::ceil(Progress(std::min(topMoved, bottomMoved), 3 * _DistanceThreshold));
        InsertPoints(top, bottom, time, int(std::fmin(subsections, float(_MaxVerts))));
    }
    while (samples.Count() > 0 && samples.Peek().time < time - _TrailTime) RemoveLastPoint();
}

void TrailRenderer::InsertPoints(const Vec3& top, const Vec3& bottom, double time, int subsections) {
    lastAdded = {top, bottom, _Quality == eTRAIL_QUALITY::Low ? 1 : subsections, time};
    // The total grows only if the buffer took the sample, or RemoveLastPoint would later subtract
    // too little.
    if (samples.Enqueue(lastAdded)) _TotalSubsections += lastAdded.subsections;
}

void TrailRenderer::RemoveLastPoint() {
    samples.Dequeue();
    // A sample's count belongs to the segment that leads to it from the older one, so it is the
    // new oldest sample whose segment vanishes. With counts 1, 3 and 2 from the oldest on, the
    // total falls from 6 to 3.
    if (samples.Count() > 0) _TotalSubsections -= samples.Peek().subsections;
    else _TotalSubsections = 0;
}

std::optional<float> TrailRenderer::Fade(double time) {
    if (_TrailType == eTRAIL_TYPE::Drag) return 0;
    const double fadingFor = time - (timeAtStart + _FadeStartTime);
    const float faded = fadingFor > 0 ? Progress(fadingFor, _FadeDuration) : 0;
    if (_TrailType == eTRAIL_TYPE::Catchup) {
        // The cut applies to what is left, so it compounds: 5 s become 3.75 s at a faded share of
        // 0.25, then 1.875 s at 0.5. At a share of 1 nothing remains.
        _TrailTime = std::max(_TrailTime - faded * _TrailTime, 0.f);
        _isAlive = _isAlive && _TrailTime > 0;
        if (_TrailTime == 0) return {};
    } else if (faded >= 1) {
        _isAlive = false;
    }
    return Progress(time - timeAtStart, _FadeDuration);
}

void TrailRenderer::UpdateMesh(double time, float deltaTime) {
    // Cleared before the early return, so that a trail with nothing left to draw doesn't keep its
    // last shape.
    _Mesh->Clear();
    const std::optional<float> life = Fade(time);
    if (!life || _TotalSubsections < 1) return;
    if (_TextureMetersSecond > 0) _TextureMoveTimer += _TextureMetersSecond * deltaTime;

    Strip strip{time, _LifeGradient.Evaluate(*life)};
    const int segments = samples.Count() - 1;
    // The pairs are counted before any is added, because AddPair needs the total to place a colour
    // along the trail.
    for (int segment = 0; segment < segments; ++segment) strip.totalPairs += CountPairs(segment);
    for (int segment = 0; segment < segments; ++segment) {
        // The oldest part gives way when the vertices run out.
        if (int(_Mesh->vertices.size()) + 2 * CountPairs(segment) > _MaxVerts - 2) break;
        AddSegment(segment, strip);
    }
    ++_TextureYCount;

    std::vector<int> triangles;
    // Neighbouring pairs share a quad, so 6 pairs give 5 quads and 30 indices.
    for (int first = 0; first + 3 < int(_Mesh->vertices.size()); first += 2) {
        for (int corner : {0, 1, 2, 2, 1, 3}) triangles.push_back(first + corner);
    }
    _Mesh->SetTriangles(std::move(triangles));
}

int TrailRenderer::CountPairs(int segment) const {
    // Scales all segments down alike once the total is too large: with 1000 vertices and a total
    // of 999 the budget is 0.5, and 10 subsections become 5 pairs. The minimum of one pair can
    // exceed the budget, which is why UpdateMesh checks the limit again.
    const float budget = std::min(float(_MaxVerts) / float(2 * _TotalSubsections + 2), 1.f);
    return std::max(int(budget * float(samples[segment].subsections)), 1);
}

void TrailRenderer::AddSegment(int segment, Strip& strip) {
    const Sample& before = samples[std::max(segment - 1, 0)];
    const Sample& newer = samples[segment];
    const Sample& older = samples[segment + 1];
    const Sample& after = samples[std::min(segment + 2, samples.Count() - 1)];
    // The tangents come from the neighbouring samples. At either end of the trail the missing
    // neighbour is replaced by the end sample itself.
    const auto along = [&](Vec3 Sample::* edge, float step) {
        return InterpolateHermite(newer.*edge, older.*edge, _CurveTension * (older.*edge - before.*edge),
                                  _CurveTension * (after.*edge - newer.*edge), step);
    };
    const float newerAge = Clamp01(Progress(strip.time - newer.time, _TrailTime));
    const float olderAge = Clamp01(Progress(strip.time - older.time, _TrailTime));
    const float length = glm::distance((newer.top + newer.bottom) / 2.f, (older.top + older.bottom) / 2.f);
    const Vec3 middle = GetPlaneMidpoint(newer.top, older.top, newer.bottom, older.bottom);
    const Vec2 q(Projection(newer.top, older.bottom, middle), Projection(newer.bottom, older.top, middle));

    const int pairs = CountPairs(segment);
    for (int pair = 0; pair < pairs; ++pair) {
        // The step stays below 1, because the next segment starts with the cross-section at the
        // older sample.
        const float step = float(pair) / float(pairs);
        AddPair(along(&Sample::top, step), along(&Sample::bottom, step), Lerp(newerAge, olderAge, step),
                strip.length + length * step, q, strip);
    }
    strip.length += length;
}

void TrailRenderer::AddPair(const Vec3& top, const Vec3& bottom, float age, float distance, const Vec2& q,
                            const Strip& strip) {
    Mesh& mesh = *_Mesh;
    const int pair = int(mesh.vertices.size()) / 2;
    const Vec3 centre = (top + bottom) / 2.f;
    const Vec3 halfWidth = (top - bottom) * (_WidthCurve.Evaluate(age) / 2);
    mesh.vertices.insert(mesh.vertices.end(), {centre + halfWidth, centre - halfWidth});

    const float u = (_TextureRepeat != 0 ? distance / _TextureRepeat : 0) + _TextureMoveTimer;
    const Vec2 v = _TextureYSplit != 0 ? Vec2(_TextureYCount - 1, _TextureYCount) / float(_TextureYSplit) : Vec2(0, 1);
    // The trail shader divides the normals' x by their z; other shaders read the plain coordinates.
    mesh.normals.insert(mesh.normals.end(), {Vec3(q.x * u, v.x, q.x), Vec3(q.y * u, v.y, q.y)});
    mesh.uvs.insert(mesh.uvs.end(), {Vec2(u, v.x), Vec2(u, v.y)});

    // Of 6 pairs the first lies at 0, the second at 2/6 and the last at 1.
    const float span = pair == 0 ? 0 : float(pair + 1) / float(strip.totalPairs);
    Colour colour = _ColorGradient.Evaluate(_SpanOverTrail ? span : age);
    const Colour& life = strip.lifeColour;
    if (_AddColor) colour = {colour.r + life.r, colour.g + life.g, colour.b + life.b, colour.a};
    colour.a *= life.a;
    mesh.colours.insert(mesh.colours.end(), 2, colour);
}

Vec3 TrailRenderer::InterpolateHermite(const Vec3& p1, const Vec3& p2, const Vec3& t1, const Vec3& t2, float step) {
    // Step 0 gives p1 and step 1 gives p2. At 0.5 the points weigh 0.5 each and the tangents 0.125
    // and -0.125.
    const Vec4 powers(step * step * step, step * step, step, 1);
    return p1 * glm::dot(powers, Vec4(2, -3, 0, 1)) + p2 * glm::dot(powers, Vec4(-2, 3, 0, 0)) +
           t1 * glm::dot(powers, Vec4(1, -2, 1, 0)) + t2 * glm::dot(powers, Vec4(1, -1, 0, 0));
}

Vec3 TrailRenderer::GetPlaneMidpoint(const Vec3& p1t1, const Vec3& p1t2, const Vec3& p2t1, const Vec3& p2t2) {
    // The quad may be twisted, so one diagonal is met with the upright plane through the other.
    const Vec3 quadNormal = glm::cross(p2t1 - p1t1, p1t2 - p1t1);
    const Vec3 planeNormal = glm::cross(p2t2 - p1t1, quadNormal);
    const Vec3 diagonal = p2t1 - p1t2;
    const float approach = glm::dot(planeNormal, diagonal);
    // Zero means that the diagonal runs parallel to the plane or that the quad has no area, so the
    // average of the corners serves instead of a division by zero.
    if (approach == 0) return (p1t1 + p1t2 + p2t1 + p2t2) / 4.f;
    return p1t2 + diagonal * (glm::dot(planeNormal, p1t1 - p1t2) / approach);
}

Vec3 TrailRenderer::GetPlaneMidpointCheap(const Vec3& p1t1, const Vec3& p1t2, const Vec3& p2t1, const Vec3& p2t2) {
    constexpr float kMidpointAdjust = 0.77f;
    const float length1 = glm::distance(p1t1, p1t2);
    const float length2 = glm::distance(p2t1, p2t2);
    const Vec3 centre = (p1t1 + p1t2 + p2t1 + p2t2) / 4.f;
    const Vec3 shorterMiddle = (length1 > length2 ? p2t1 + p2t2 : p1t1 + p1t2) / 2.f;
    // Edges of equal length leave the centre where it is. With lengths 1 and 2 the taper is 0.5,
    // and the point moves 0.385 of the way to the shorter edge's middle.
    const float taper = 1 - Progress(std::min(length1, length2), std::max(length1, length2));
    return centre + (shorterMiddle - centre) * taper * kMidpointAdjust;
}

}  // namespace game
