// Shows a value of the event server, with everything inside it, as indented text for log lines.
#pragma once

#include "game/legacy/net/NodeValue.h"

namespace NodeNet {

class Extender {
public:
    static String ToDebugString(const NodeValue& value); // every line ends with a line break

    template <class T> static String GetTypeFullName() { return String(::detail::TypeName<T>()).Replace("::", "."); }
    template <class T> static String GetTypeShortName() { return WithoutNamespaces(::detail::TypeName<T>()); }
    static String WithoutNamespaces(std::string_view typeName); // also those of its type arguments
};

} // namespace NodeNet
