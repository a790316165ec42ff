#include "ui/layout/TemplateSize.hpp"

namespace App
{

Vector2 TemplateSize(const Ref<const Template>& source, SceneObject* parent)
{
    // It is measured by a copy that never wakes.
    SceneObject* sample = SceneObject::Assemble(
        [&]
        {
            SceneObject* copy = Instantiate(source, parent);
            copy->SetActive(false);
            return copy;
        });
    const Vector2 size = sample->GetRect()->GetRect().Size();
    sample->Destroy();
    return size;
}

} // namespace App
