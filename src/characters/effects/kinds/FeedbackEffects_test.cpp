/*
 * Casts effects whose results the player sees, hears or feels, and checks drops, lost targets,
 * tints, camera shakes and sounds by the state they leave behind. The base fixture supplies the
 * hero who casts, the monster that is the usual target, and the context of the latest cast. Hits
 * are read as energy, since Mark() adds to its victim's energy. Errors and sounds pile up until a
 * Take function removes them, so a check sees just what has come since the one before.
 */
#include "characters/effects/kinds/FeedbackEffects.h"

#include "characters/cameras/PlayerCameraComponent.h"
#include "characters/effects/kinds/DropEffects.h"
#include "characters/effects/kinds/EffectAOE.h"
#include "characters/effects/testing/EffectTest.h"
#include "characters/testing/MakeLocalPlayer.h"
#include "engine/audio/Sounds.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

namespace game {
namespace {

using testing::ElementsAre;

class FeedbackEffectTest : public EffectTest {
protected:
    /// A part of the monster's body in its own colour.
    Renderer& AddBody(SceneObject& character) {
        // The tint test hangs a second renderer without a tag below this object and expects it to
        // be tinted too.
        auto& mesh = SceneObject::Create("Mesh", &character);
        mesh.SetTag("CharacterMesh");
        auto& skin = NewAsset<Material>("Skin");
        skin.SetColour(Colour::red);
        auto& body = mesh.Add<MeshRenderer>();
        body.sharedMaterials = {&skin};
        return body;
    }
};

TEST_F(FeedbackEffectTest, ADropLandsWhereItsOwnerStands) {
    hero->SetPosition({3, 0, 3});
    // The blast reaches 2 units. From the hero at (3, 0, 3) this enemy is 1 unit away, while the
    // monster at (0, 0, 5) is about 3.6 away and stays unmarked.
    SceneObject& near = CountHits(Spawn(eTeamId::Enemy, {3, 0, 4}));
    auto& blast = Model<EffectAOEModel>({{"radiusFormula", 2}, {"maxVictims", 5}, {"effect", Mark()}});
    CastOn(Model<EffectDropModel>({{"effect", &blast}}));
    EXPECT_EQ(Energy(&near), 1);
    EXPECT_EQ(Energy(monster), 0);

    context = EffectContext::Create();
    // Without a source the drop has no owner to land at, so the cast must report the faulty
    // context, here in three messages.
    context->Initialize(nullptr, monster.Get());
    Model<EffectDropModel>({{"effect", &blast}}).CreateAndCast(hero.Get(), monster.Get(), *context);
    EXPECT_THAT(TakeErrors(),
                ElementsAre(testing::HasSubstr("bad Context.Source"), testing::HasSubstr("Context.Target is"),
                            testing::HasSubstr("is Alive? True")));
}

TEST_F(FeedbackEffectTest, AnEnemyShakesOffThePlayerWhoTargetsIt) {
    auto& targeting = *MakeLocalPlayer(*hero).TargetingComponent();
    SceneObject& other = Spawn(eTeamId::Enemy, {0, 0, 9});
    targeting.SetAttackTarget(monster.Get(), false);
    auto& drop = Model<EffectPlayerDropTargetModel>();
    // An enemy that isn't the player's target comes first, and its cast must change nothing.
    drop.CastOnSelf(other);
    EXPECT_EQ(targeting.AttackTarget(), monster.Get());
    drop.CastOnSelf(*monster);
    EXPECT_EQ(targeting.AttackTarget(), nullptr);
}

TEST_F(FeedbackEffectTest, ATintFadesAndLeavesTheFirstColour) {
    monster->Add<CharacterComponent>();
    Renderer& body = AddBody(*monster);
    const auto colour = [&] { return body.GetMaterial()->GetColour(); };
    auto& hair = SceneObject::Create("Hair", &body.GetSceneObject()).Add<MeshRenderer>();
    hair.sharedMaterials = {&NewAsset<Material>("Hair")};
    auto& tint = Model<EffectColorChangeModel>({{"duration", 1}, {"transitionTime", 0.25f}});
    tint.color = Colour::black;
    // The second round would start from the wrong colour if the first hadn't put red back.
    for (int round = 0; round < 2; ++round) {
        CastOn(tint);
        Wait(kFrame);
        // One frame covers half of the fade, so red has gone from 1 to 0.5.
        EXPECT_EQ(colour().r, 0.5f);
        Wait(0.5f);
        EXPECT_EQ(colour(), Colour::black);
        EXPECT_EQ(hair.GetMaterial()->GetColour(), Colour::black) << "a material that names no colour is white";
        Wait(1);
        EXPECT_EQ(colour(), Colour::red);
    }
}

TEST_F(FeedbackEffectTest, OnlyTheLocalPlayersOwnShakesAreFelt) {
    MakeLocalPlayer(*hero);
    auto& eye = SceneObject::Create("Eye");
    eye.SetTag("MainCamera");
    eye.Add<Camera>();
    eye.Add<PlayerCameraComponent>();
    // The rest position is read after one frame, so that the camera's first placement isn't taken
    // for a shake.
    RunFrame(kFrame);
    const Vec3 rest = eye.GetPosition();
    const auto isShaking = [&] {
        RunFrames(2, 0.03f);
        return eye.GetPosition() != rest;
    };
    auto& local = Model<EffectCameraShakeModel>({{"duration", 1}});
    // The monster goes first, because the hero's shake would still be running during its check.
    local.CastOnSelf(*monster);
    EXPECT_FALSE(isShaking());
    local.CastOnSelf(*hero);
    EXPECT_TRUE(isShaking());
}

TEST_F(FeedbackEffectTest, SoundsComeFromWhereTheirDataSays) {
    const Table hit{{"startEvent", "SFX_Combat_MeleeHit"}, {"audioPosition", "Target"}};
    const auto& sound = Model<EffectAudioEventModel>(hit);
    CastOn(sound);
    // The point passed here doesn't matter, because the context still has the monster as its
    // target. Only the context set up with a point, below, gets the separate emitter.
    sound.CreateAndCast(hero.Get(), Vec3(1, 0, 1), *context);
    EXPECT_THAT(TakePostedSounds(), ElementsAre("SFX/Combat/MeleeHit at Enemy", "SFX/Combat/MeleeHit at Enemy"));
    context = EffectContext::Create();
    context->Initialize(hero.Get(), Vec3(1, 0, 1));
    sound.CreateAndCast(hero.Get(), Vec3(1, 0, 1), *context);
    EXPECT_THAT(TakePostedSounds(), ElementsAre("SFX/Combat/MeleeHit at AudioLocator"));

    auto& loop = Model<EffectAudioEventModel>(hit);
    loop.duration = 1;
    context->Initialize(hero.Get(), monster.Get());
    // Muting holds back the start but not the stop, so the stop is all that gets posted.
    context->Muted = true;
    loop.CreateAndCast(hero.Get(), monster.Get(), *context);
    Wait(2);
    EXPECT_THAT(TakePostedSounds(), ElementsAre("stop SFX/Combat/MeleeHit at Enemy"));
}

TEST_F(FeedbackEffectTest, APlayersSoundEndsAlsoWhenThePlayerIsGone) {
    MakeLocalPlayer(*hero);
    CastOn(Model<EffectAudioEventModel>({{"duration", 1},
                                         {"startEvent", "SFX_Combat_MeleeHit"},
                                         {"isGendered", true},
                                         {"maleEvent", "SFX_UI_Dialogue_Open"},
                                         {"audioPosition", "Target"}}));
    // The event depends on the hero's gender, so the test takes whichever name was posted. The
    // stop must repeat that name when the hero can no longer be asked.
    const auto begun = TakePostedSounds();
    ASSERT_EQ(begun.size(), 1u);
    Destroy(hero.Get());
    Wait(2);
    EXPECT_THAT(TakePostedSounds(), ElementsAre("stop " + begun[0]));
}

}  // namespace
}  // namespace game
