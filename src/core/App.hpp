#pragma once

namespace Shared
{
}

namespace Engine
{
}

namespace App
{

using namespace Engine;
using namespace Shared;

} // namespace App
