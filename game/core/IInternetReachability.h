// Says whether the internet can be reached. A scene object with InternetReachabilityInit chooses who answers.
#pragma once

class IInternetReachability {
public:
    virtual ~IInternetReachability() = default;
    virtual bool HasInternet() const = 0;
    virtual bool WaitInternet(int timeoutMs) = 0; // for worker threads: whether it came in time
};
