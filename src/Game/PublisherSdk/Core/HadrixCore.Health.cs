using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

public sealed partial class HadrixCore
{
    int healthCheckRetryPeriod = 300;

    /// <summary>
    /// Checks regularly whether the services are in trouble. If they are, failed reports aren't sent again until a later check succeeds.
    /// </summary>
    IEnumerator<Wait> CheckHealth()
    {
        yield return Wait.RealSeconds(1);
        while (true)
        {
            yield return Wait.For(new GenericNetworkManager<HealthCheckResponse>().PostWithResponseSocial(
                HadrixThirdPartyIds.Current.ApiAddress + "/health_check", HadrixData.Wrap(""), Hear, onError: _ => { }, timeout: 10,
                isPut: false, onFailedResponse: _ => circuitBreakerEnabled = true));
            yield return Wait.RealSeconds(healthCheckRetryPeriod);
        }

        void Hear(GenericResponse<HealthCheckResponse> response)
        {
            circuitBreakerEnabled = false;
            if (response.data is { retry_period: > 0 } health)
                healthCheckRetryPeriod = health.retry_period;
        }
    }

    /// <param name="retry_period">Seconds until the next check.</param>
    sealed record HealthCheckResponse(int retry_period);
}
