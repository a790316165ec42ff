#pragma once
#include "drama/stage/DramaPart.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

class Drama3DLayer;

// Where people can stand: layers one behind the other, each with slots from its middle outward.
class DramaPosition final : public DramaPart
{
public:
    using LayerType = Shared::DramaPosition::LayerType;
    using LayerPositionType = Shared::DramaPosition::LayerPositionType;

    Handle<SceneObject> GetPosition(
        LayerType layer, LayerPositionType position); // shown from then on; none without one
    void MakeWay(Vector3 camera); // nobody is seen through whom it goes
    static Vector2 CalcLogicalPos(LayerType layer, LayerPositionType position, Vector2 gridSize);

private:
    void Bind(SceneFields& fields) override;

    std::vector<Handle<Drama3DLayer>> _layers;
};

// One of the layers.
class Drama3DLayer final : public Component
{
public:
    DramaPosition::LayerType LayerType() const { return _type; }
    Handle<SceneObject> GetPosition(DramaPosition::LayerPositionType position) const;
    void MakeWay(Vector3 camera) const;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_type, _positions)); }

    DramaPosition::LayerType _type{};
    std::vector<Handle<SceneObject>> _positions; // Center, L0, R0, L1, …
};

// Makes a flat rectangle as wide as what a camera sees at its depth, and no higher in proportion.
class DramaRectScaler final : public Component
{
public:
    void SetScale(const Camera* camera);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rect)); }

    Handle<SceneObject> _rect;
};

} // namespace App
