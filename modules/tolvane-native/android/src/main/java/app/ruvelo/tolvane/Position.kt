package app.ruvelo.tolvane

import android.annotation.SuppressLint
import android.content.Context
import android.location.Location
import android.location.LocationListener
import android.location.LocationManager
import android.os.Bundle
import android.os.Looper
import android.os.SystemClock
import kotlin.coroutines.resume
import kotlin.time.Duration.Companion.minutes
import kotlin.time.Duration.Companion.nanoseconds
import kotlin.time.Duration.Companion.seconds
import kotlinx.coroutines.suspendCancellableCoroutine
import kotlinx.coroutines.withTimeoutOrNull

/** Where the phone is, or nothing when it doesn't find out in time. The app has asked for permission before. */
@SuppressLint("MissingPermission")
internal suspend fun Context.currentPosition(): Location? {
  val locations = getSystemService(Context.LOCATION_SERVICE) as LocationManager
  val last = locations.getProviders(true).mapNotNull(locations::getLastKnownLocation).minByOrNull(Location::age)
  if (last != null && last.age < 2.minutes) return last
  // The passive provider only overhears what other apps ask for.
  val providers = locations.getProviders(true) - LocationManager.PASSIVE_PROVIDER
  if (providers.isEmpty()) return null
  return withTimeoutOrNull(20.seconds) { locations.firstAnswer(providers) }
}

// The phone's clock may be wrong, and a satellite's never is.
private val Location.age get() = (SystemClock.elapsedRealtimeNanos() - elapsedRealtimeNanos).nanoseconds

@SuppressLint("MissingPermission")
private suspend fun LocationManager.firstAnswer(providers: List<String>) = suspendCancellableCoroutine { waiting ->
  val listener = object : LocationListener {
    override fun onLocationChanged(location: Location) {
      removeUpdates(this)
      if (waiting.isActive) waiting.resume(location)
    }

    // Phones before Android 11 call these, and end the app where they are missing.
    override fun onProviderEnabled(provider: String) {}
    override fun onProviderDisabled(provider: String) {}
    @Deprecated("Called before Android 10")
    override fun onStatusChanged(provider: String?, status: Int, extras: Bundle?) {}
  }
  waiting.invokeOnCancellation { removeUpdates(listener) }
  for (provider in providers) requestLocationUpdates(provider, 0L, 0f, listener, Looper.getMainLooper())
}
