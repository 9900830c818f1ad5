/*
 * Checks renderers by reading values back instead of looking at a picture: who owns a material,
 * how properties are addressed, how solids turn into triangles and how mesh parts find their
 * bones. Each test builds its objects in the fixture's world, changes the material, mesh or
 * renderer, and queries it at once. A frame is run just where the end of a destroyed renderer's
 * own material is checked.
 */
#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/MeshRenderer.h"
#include "engine/space/Shader.h"
#include "engine/space/SkinnedMeshRenderer.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

struct RendererTest : ::testing::Test {
    TestWorld world;
};

}  // namespace

TEST_F(RendererTest, ChangingItsOwnMaterialsLeavesTheSharedOnesAlone) {
    const Ref<Material> shared = Material::Create(Shader::Create("actor", {"_Color"}));
    shared->name = "skin";
    const Ref<MeshRenderer> first = SceneObject::Create("first")->AddComponent<MeshRenderer>();
    first->SetMaterials({shared, nullptr});
    // The first call makes a copy for this renderer, name included, and later calls return that
    // same copy. Writes to it therefore stay off other users of the shared material.
    const Ref<Material> own = first->GetMaterial();
    EXPECT_NE(own, shared);
    EXPECT_EQ(own->name, "skin");
    EXPECT_EQ(first->GetMaterial(), own);
    own->SetColor("_Color", Color::red);
    own->EnableKeyword("FLASH");
    EXPECT_EQ(shared->GetColor(), Color::white);
    EXPECT_FALSE(shared->IsKeywordEnabled("FLASH"));
    // The empty second slot is kept, so slot numbers stay in step with the list that was set.
    EXPECT_EQ(first->GetSharedMaterials().size(), 2u);

    // Others may take its place for a while.
    const std::vector<Ref<Material>> before = first->GetMaterials();
    first->SetMaterial(shared);
    EXPECT_NE(first->GetMaterial(), shared);
    // Handing back the renderer's own copy must not copy it again; a shared material put in the
    // same place, as above, is copied on the next GetMaterial.
    first->SetMaterials(before);
    EXPECT_EQ(first->GetMaterial(), own);

    DestroyNow(first->GetObject());
    Testing::RunFrame();
    // The copy goes with its renderer, while the shared material belongs to the test, which has to
    // destroy it itself.
    EXPECT_FALSE(own);
    EXPECT_TRUE(shared);
    DestroyNow(shared);
}

TEST_F(RendererTest, PropertiesGoByNameOrNumber) {
    const Ref<Material> material = Material::Create(Shader::Create("actor", {"_RimColor"}));
    const int32_t ash = Shader::PropertyId("_AshVal");
    EXPECT_EQ(Shader::PropertyId("_AshVal"), ash);
    EXPECT_FALSE(material->HasProperty(ash));
    EXPECT_TRUE(material->HasProperty("_RimColor"));
    material->SetFloat(ash, 0.5f);
    EXPECT_EQ(material->GetFloat("_AshVal"), 0.5f);
    EXPECT_TRUE(material->HasProperty(ash));
}

// Solids are closed and show their outside: every triangle looks away from the middle.
TEST_F(RendererTest, SolidsAreClosedAndFillTheirSize) {
    for (const MeshForm form : {MeshForm::Box, MeshForm::Ball, MeshForm::Cylinder, MeshForm::Cone}) {
        const Ref<Mesh> mesh = Mesh::Create();
        mesh->parts.push_back({.form = form, .position = {5, 0, 0}, .angles = {0, 90, 0}, .size = {2, 4, 6}});
        // A quarter turn about y swaps x and z, so a size of 2, 4, 6 gives bounds of 6, 4, 2.
        EXPECT_LT(Vector3::Distance(mesh->GetBounds()[0].Size(), {6, 4, 2}), 1e-3f) << EnumText(form);

        const std::vector<MeshVertex>& vertices = mesh->GetVertices();
        const std::vector<uint32_t>& indices = mesh->GetIndices(0);
        ASSERT_FALSE(indices.empty());
        Vector3 sum;  // of all faces by their areas: zero for a closed surface
        for (size_t i = 0; i < indices.size(); i += 3) {
            const Vector3 a = vertices[indices[i]].position;
            const Vector3 face =
                Vector3::Cross(vertices[indices[i + 1]].position - a, vertices[indices[i + 2]].position - a);
            // The solid's middle is at (5, 0, 0). For a convex solid, a face wound outwards has a
            // positive product with the way from there to its corner.
            EXPECT_GT(Vector3::Dot(face, a - Vector3(5, 0, 0)), 0) << EnumText(form);
            EXPECT_GT(Vector3::Dot(face, vertices[indices[i]].normal), 0) << EnumText(form);
            sum += face;
        }
        EXPECT_LT(sum.Length(), 1e-3f) << EnumText(form);
    }
}

TEST_F(RendererTest, PartsMoveWithTheBonesOfTheirNames) {
    const Ref<SceneObject> hero = SceneObject::Create("hero");
    const Ref<SceneObject> head = SceneObject::Create("Bip001 Head", SceneObject::Create("rig", hero));
    const Ref<Mesh> mesh = Mesh::Create();
    // Three cases: a bone that exists, no name, and a name that nothing bears. The last two fall
    // back to the renderer's own transform.
    mesh->parts = {{.bone = "Bip001 Head"}, {}, {.bone = "missing"}};
    const Ref<SkinnedMeshRenderer> body =
        SceneObject::Create("body", hero)->AddComponent<SkinnedMeshRenderer>();
    body->mesh = mesh;
    head->GetTransform().SetPosition({0, 5, 0});

    const Ref<Transform> headBone(&head->GetTransform()), own(&body->GetTransform());
    EXPECT_EQ(mesh->GetBones(), (std::vector<std::string>{"Bip001 Head", "", "missing"}));
    EXPECT_EQ(body->GetBones(), (std::vector{headBone, own, own}));
    // The head part reaches half a unit beyond its bone at height 5, hence 5.5; the two parts at
    // the origin end at 0.5.
    EXPECT_EQ(body->GetWorldBounds().Max(), Vector3(0.5f, 5.5f, 0.5f));
    const Ref<Transform> borrowed(&SceneObject::Create("wearer")->GetTransform());
    // A list set by hand replaces the search by name. Null entries and places past its end mean
    // the renderer's own transform.
    body->SetBones({nullptr, borrowed});
    EXPECT_EQ(body->GetBones(), (std::vector{own, borrowed, own}));
    // Setting the root drops the list set above and looks the names up again below the hero.
    body->root = &hero->GetTransform();
    EXPECT_EQ(body->GetBones(), (std::vector{headBone, own, own}));
    DestroyNow(head);
    EXPECT_EQ(body->GetBones(), (std::vector{own, own, own}));
}
