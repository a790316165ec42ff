#pragma once
#include "kit/icons/LoadingIcon.hpp"

namespace App
{

// A foe's face in the order of turns.
class EnemyFaceIcon final : public LoadingIcon
{
public:
    void Initialize(int64_t enemyId); // below 1: none

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nullRoot, _image)); }
    void Load(int64_t enemyId) override;

    Handle<SceneObject> _nullRoot;
    Handle<Image> _image;
};

} // namespace App
