#pragma once
#include "engine/FieldType.hpp"

// A group of fields that is only there when the scene has it.
template <Engine::BindsItself T>
struct Engine::FieldTypeOf<Shared::Ref<T>>
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::Group,
        .BindGroup =
            [](void* field, SceneFields& fields)
        {
            auto& group = *static_cast<Shared::Ref<T>*>(field);
            if (!group)
                group = Shared::MakeRef<T>();
            group->Bind(fields);
        },
    };
};
