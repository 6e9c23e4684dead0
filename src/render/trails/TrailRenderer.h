#pragma once

#include "core/runtime/CircularBuffer.h"
#include "engine/base/maths/Curve.h"
#include "engine/base/maths/Gradient.h"
#include "engine/scene/SceneObject.h"
#include "shell/performance/PerformanceInfo.h"

namespace engine {
class Material;
class Mesh;
class Renderer;
}  // namespace engine

namespace game {

/// How a trail ends: it fades as a whole, only when it is stopped, or by its tail catching up with its head.
ENUM(eTRAIL_TYPE, Uniform = 0, Drag = 1, Catchup = 2)

/// How a trail looks, as its template says. Times are in seconds.
struct TrailSettings {
    /// The top and the bottom edge follow these.
    Ref<SceneObject> _Point1;
    Ref<SceneObject> _Point2;
    Vec3 _Offset1{0};
    Vec3 _Offset2{0};
    bool _UseLocalOffsets = false;
    /// A new sample is kept once an edge has moved farther than this.
    float _DistanceThreshold = 0.05f;
    float _CurveTension = 0.75f;
    /// Flattens the trail into the z plane of its first sample.
    bool _IgnoreZ = false;
    /// The width by normalised age.
    Curve _WidthCurve;

    eTRAIL_TYPE _TrailType = eTRAIL_TYPE::Uniform;
    /// How long a sample stays.
    float _TrailTime = 5;
    float _FadeStartTime = 1;
    float _FadeDuration = 0.5f;

    Ref<Material> _Material;
    /// World units for each repeat of the texture.
    float _TextureRepeat = 1;
    float _TextureMetersSecond = 0;
    /// Rows of the texture that are shown one after the other; 0 for none.
    int _TextureYSplit = 0;
    /// The colour by age, or along the trail with _SpanOverTrail.
    Gradient _ColorGradient;
    bool _SpanOverTrail = false;
    /// Multiplies the alpha as the trail's life goes by; with _AddColor its colour is added, too.
    Gradient _LifeGradient;
    bool _AddColor = false;
};

/// Draws a smooth ribbon along the way that two points have gone, such as the base and the tip of a sword. The mesh is
/// in world space, so the parent must stand at the origin.
class TrailRenderer : public TrailSettings {
public:
    TrailRenderer(int maxVerts, SceneObject& parent);
    TrailRenderer(const TrailRenderer&) = delete;
    /// Destroys the object and the mesh.
    void DestroyTrail();

    /// Starts a trail with the settings that it has now.
    void SetupTrail(double currentTime);
    /// Samples the points and rebuilds the mesh; false once the trail has ended. The offset is the time spent paused.
    bool Update(float timeOffset);
    /// The same step by a preview's own clock.
    void Sim(double tick);
    /// Forgets the trail, for the next user.
    void Reset();

    /// Null once the object is destroyed.
    const Renderer* GetRenderer() const { return _Renderer.Get(); }

    static Vec3 InterpolateHermite(const Vec3& p1, const Vec3& p2, const Vec3& t1, const Vec3& t2, float step);
    /// Where the diagonals of a quad cross, which is given by both edges at a newer and an older time.
    static Vec3 GetPlaneMidpoint(const Vec3& p1t1, const Vec3& p1t2, const Vec3& p2t1, const Vec3& p2t2);
    /// A cheaper estimate of the same point.
    static Vec3 GetPlaneMidpointCheap(const Vec3& p1t1, const Vec3& p1t2, const Vec3& p2t1, const Vec3& p2t2);

private:
    struct Sample {
        Vec3 top{0};
        Vec3 bottom{0};
        /// Into how many quads the way from the sample before is divided.
        int subsections = 0;
        double time = 0;
    };
    /// The values that all cross-sections of one mesh share.
    struct Strip {
        double time;
        Colour lifeColour;
        int totalPairs = 0;
        /// World units from the head so far.
        float length = 0;
    };

    void Step(double time, float deltaTime);
    void UpdateSections(Vec3 top, Vec3 bottom, double time);
    void InsertPoints(const Vec3& top, const Vec3& bottom, double time, int subsections);
    void RemoveLastPoint();
    void UpdateMesh(double time, float deltaTime);
    /// Lets the trail fade and end. Gives how far its life has come; nothing when none of it is left to draw.
    std::optional<float> Fade(double time);
    int CountPairs(int segment) const;
    void AddSegment(int segment, Strip& strip);
    void AddPair(const Vec3& top, const Vec3& bottom, float age, float distance, const Vec2& q, const Strip& strip);

    int _MaxVerts;
    eTRAIL_QUALITY _Quality = eTRAIL_QUALITY::High;
    Ref<Renderer> _Renderer;
    Ref<Mesh> _Mesh;

    /// Index 0 is the newest; segment j joins the samples j and j + 1.
    QZ::CircularBuffer<Sample> samples;
    Sample lastAdded;
    int _TotalSubsections = 0;
    float avgZ = 0;

    bool _isAlive = false;
    double timeAtStart = 0;
    double _PrevTick = 0;
    float _InitialTrailTime = 0;
    int _TextureYCount = 0;
    float _TextureMoveTimer = 0;
};

}  // namespace game
