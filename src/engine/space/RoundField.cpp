#include "engine/space/RoundField.hpp"

#include "base/Random.hpp"

namespace Engine
{

HOVRA_COMPONENT(RoundField)

void RoundField::Bind(SceneFields& fields)
{
    MeshRenderer::Bind(fields);
    fields.BindOptional(NAMED(Radius, Tones, Rim, Land, Puddle, Puddles, Seed));
}

void RoundField::Build()
{
    constexpr int Rings = 5, Sectors = 24;
    constexpr float Drop = 0.5f;
    Shared::Random random{uint32_t(Seed)};
    Mesh mesh;
    MeshBuilder builder(mesh, {});
    const auto turnOf = [](int sector) { return 2 * Pi * float(sector) / Sectors; };

    std::vector<std::vector<Vector3>> corners(Rings + 1);
    for (int ring = 0; ring <= Rings; ++ring)
        for (int sector = 0; sector < Sectors; ++sector)
        {
            const bool isInner = ring > 0 && ring < Rings;
            Vector3 place = MeshBuilder::OnCircle(Radius * float(ring) / Rings, turnOf(sector));
            if (isInner)
                place += Vector3(random.Between(-0.45f, 0.45f), 0, random.Between(-0.45f, 0.45f));
            corners[size_t(ring)].push_back(place);
        }
    const auto add = [&builder](const std::vector<Vector3>& face, Colour tint) -> Mesh::Face&
    {
        Mesh::Face& made = builder.AddFace(0, face, tint);
        made.HasSheen = false;
        return made;
    };
    for (size_t ring = 0; ring < Rings; ++ring)
        for (size_t sector = 0; sector < Sectors; ++sector)
        {
            const size_t next = (sector + 1) % Sectors;
            std::vector<Vector3> face{
                corners[ring][sector], corners[ring + 1][sector], corners[ring + 1][next], corners[ring][next]};
            if (ring == 0)
                face.pop_back();
            add(face, Lerp(Tones[0], Tones[1], random.Next()));
        }
    for (int sector = 0; sector < Sectors; ++sector)
    {
        const float from = turnOf(sector), to = turnOf(sector + 1);
        add({MeshBuilder::OnCircle(Radius, from), MeshBuilder::OnCircle(Radius, to),
                MeshBuilder::OnCircle(Radius, to, -Drop), MeshBuilder::OnCircle(Radius, from, -Drop)},
            Rim);
        // The land grows coarser outwards; short ways keep the haze even.
        float inner = Radius;
        for (const float outer : {18.0f, 25.0f, 35.0f, 50.0f, 150.0f})
        {
            const Colour tint = MeshBuilder::Shade(Land, random.Between(-0.08f, 0.1f));
            add({MeshBuilder::OnCircle(inner, from, -Drop), MeshBuilder::OnCircle(outer, from, -Drop),
                    MeshBuilder::OnCircle(outer, to, -Drop), MeshBuilder::OnCircle(inner, to, -Drop)},
                tint);
            inner = outer;
        }
    }
    for (int i = 0; i < Puddles; ++i)
    {
        const Vector3 middle = MeshBuilder::OnCircle(random.Between(3.0f, Radius * 0.8f), random.Between(0, 2 * Pi));
        const float size = random.Between(0.7f, 1.5f);
        Vector3 first, last;
        for (int side = 0; side <= 7; ++side)
        {
            const Vector3 point = side == 7 ? first
                                            : middle
                    + MeshBuilder::OnCircle(size * random.Between(0.7f, 1.1f), 2 * Pi * float(side) / 7)
                        * Vector3(1.5f, 0, 0.8f);
            if (side == 0)
                first = point;
            else
                add({middle, last, point}, MeshBuilder::Shade(Puddle, side % 2 ? 0.06f : 0.0f)).Front = 0.06f;
            last = point;
        }
    }
    mesh.Finish();
    Stands = Kind::Ground;
    SetMesh(Shared::MakeRef<const Mesh>(std::move(mesh)));
}

} // namespace Engine
