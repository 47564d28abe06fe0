/*
 * Declares the function that registers the shop's purchaser in the container.
 */
#pragma once

class Container;

namespace shop {
void RegisterServices(Container& container);
}
