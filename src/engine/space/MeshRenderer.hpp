#pragma once
#include "base/Ref.hpp"
#include "engine/Component.hpp"
#include "engine/ground/Triangles.hpp"
#include "engine/space/Material.hpp"
#include "engine/space/Mesh.hpp"

#include <optional>

namespace Engine
{

// Something that stands in space and is seen by every camera that shows its object's layer.
class MeshRenderer : public Component, public HasTriangles
{
public:
    enum class Kind
    {
        Solid,
        Ground, // takes shadows, casts none
        Mark // lies on the ground, see-through
    };

    Material Paint;
    bool CastsShadow = true;
    Kind Stands = Kind::Solid;

    bool IsSeeThrough() const { return Paint.Tint.A < 1; }
    const Mesh* GetMesh() const { return _mesh; }
    void SetMesh(Shared::Ref<const Mesh> mesh);

    // Places of the joints in the world, as of the last Place().
    const std::vector<Matrix>& Joints() const { return _places; }
    SceneObject* JointObject(size_t joint) const { return _joints[joint]; }
    void Place();
    Vector3 Middle() const { return _places.front().Point(_mesh->Middle); } // of a ball around it
    float Radius() const { return _mesh->Radius * _scale; }
    float GroundHeight() const; // below whoever carries it; that one's own height where there is no ground

    const Triangles& GetTriangles() const override; // in its resting pose

    static const std::vector<MeshRenderer*>& All() { return _all; } // those that are shown

protected:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(Paint, CastsShadow)); }
    void WhenEnabled() override;
    void WhenDisabled() override;

    std::vector<Handle<SceneObject>> _joints; // in the mesh's order; the first one is this object

private:
    std::optional<float> HeightAt(Vector3 point) const; // of its face right below

    static inline std::vector<MeshRenderer*> _all;
    static inline int _groundVersion = 0; // a new one when there is other ground

    Shared::Ref<const Mesh> _mesh;
    mutable Triangles _triangles; // made when first asked for
    std::vector<Matrix> _places{Matrix()};
    float _scale = 1;
    Handle<SceneObject> _carrier; // the figure that it belongs to, maybe itself
    mutable Vector3 _feet; // where the carrier was when the ground was looked for
    mutable float _ground = 0;
    mutable int _version = -1;
};

} // namespace Engine
