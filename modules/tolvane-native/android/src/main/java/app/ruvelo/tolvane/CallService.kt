package app.ruvelo.tolvane

import android.app.Notification
import android.app.NotificationChannel
import android.app.NotificationManager
import android.app.PendingIntent
import android.app.Service
import android.content.Context
import android.content.Intent
import android.content.pm.PackageManager
import android.content.pm.ServiceInfo
import android.os.Build
import android.util.Log

/**
 * Runs while a call lasts. Without it Android takes the microphone away a few seconds after the screen went dark.
 * It can only start while the app is in front, and once the microphone is allowed.
 */
class CallService : Service() {
  override fun onBind(intent: Intent?) = null

  override fun onStartCommand(intent: Intent?, flags: Int, startId: Int): Int {
    try {
      if (Build.VERSION.SDK_INT >= 30)
        startForeground(ID, notification(), ServiceInfo.FOREGROUND_SERVICE_TYPE_MICROPHONE)
      else startForeground(ID, notification())
    } catch (error: RuntimeException) {
      // The app left the front in this very moment: the call goes on for as long as the screen is on.
      Log.w(TAG, "The call has no service", error)
      stopSelf()
    }
    return START_NOT_STICKY
  }

  private fun notification(): Notification {
    @Suppress("DEPRECATION")
    val builder = if (Build.VERSION.SDK_INT >= 26) {
      val manager = getSystemService(Context.NOTIFICATION_SERVICE) as NotificationManager
      manager.createNotificationChannel(NotificationChannel(CHANNEL, "通话", NotificationManager.IMPORTANCE_LOW))
      Notification.Builder(this, CHANNEL)
    } else Notification.Builder(this)
    val app = packageManager.getLaunchIntentForPackage(packageName)
    return builder
      .setContentTitle("正在通话")
      .setContentText("点按返回通话")
      .setSmallIcon(resources.getIdentifier("ic_notification", "drawable", packageName))
      .setContentIntent(PendingIntent.getActivity(this, 0, app, PendingIntent.FLAG_IMMUTABLE))
      .setOngoing(true)
      .build()
  }

  companion object {
    private const val TAG = "CallService"
    private const val ID = 7101
    private const val CHANNEL = "calls"

    fun start(context: Context) {
      if (context.checkSelfPermission("android.permission.RECORD_AUDIO") != PackageManager.PERMISSION_GRANTED) return
      try {
        // An app in front may start any service. `startForegroundService` would end it if the service then fails.
        context.startService(Intent(context, CallService::class.java))
      } catch (error: IllegalStateException) {
        Log.w(TAG, "The call has no service", error)
      }
    }

    fun stop(context: Context) = context.stopService(Intent(context, CallService::class.java))
  }
}
